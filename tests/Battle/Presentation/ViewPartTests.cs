/*
 * Puts one view component at a time on a bare root object and drives it by hand, without the
 * service that would otherwise create it. A test adds the view, and where needed an animator,
 * bones or child parts below the same root, makes an entity with just the data the view reads, and
 * passes both to Show. Show initialises the view and updates it once a frame, and the result is
 * read from a transform or an animator parameter. Tests that need a real ship build the ocean and
 * spawn one first.
 */
using Quill.EcsView;
using Vantor.Animation;
using Vantor.Entities;
using Zeph.Air;
using Zeph.Core;
using Zeph.Models;
using Zeph.Models.Shapes;
using Zeph.Models.Units;
using Zeph.Presentation;
using Zeph.Presentation.Aircraft;
using Zeph.Presentation.Animators;
using Zeph.Presentation.Mounts;
using Zeph.Presentation.Registration;
using Zeph.Weapons;

namespace Zeph.Tests.Presentation;

/// <summary>Single parts on views made by hand.</summary>
public sealed class ViewPartTests : IDisposable
{
    readonly App _App = new();
    readonly ViewRange _Range = new();
    readonly SceneObject _Root = new("View");

    /// <summary>
    /// The root is its own VFXRoot, and it is in place before a test adds its view.
    /// </summary>
    public ViewPartTests() => _Root.Add(new VFXRoot { Root = _Root });

    World World => _Range.World;

    public void Dispose()
    {
        _Range.Dispose();
        _App.Dispose();
    }

    [Fact]
    public void A_weapon_sits_on_the_first_bone_with_its_id_once_the_model_has_arrived()
    {
        Physics.OceanAuthoring.Build([]);
        uint id = _Range.Spawn("tarrick");
        _App.RunFor(0.2f);
        var ship = _Range.Find(id);
        var weapon = World.Create(new BoneOnViewData { BoneId = "Mast" });
        World.Add(weapon, new OwnerData { Entity = ship });
        World.Add(weapon, new TransformViewData { Rotation = Quaternion.Identity });
        var view = _Root.Add<TransformWeaponView>();
        view.InitializeView(World, weapon);
        // No bone is registered yet, so the weapon has to wait where it is without failing.
        _App.Step();
        Assert.Equal(Vector3.Zero, _Root.Transform.Position);

        var model = new SceneObject("Late model", _Range.ViewOf(ship));
        var first = model.AddPoint("First", new Vector3(0, 5, 0));
        var second = model.AddPoint("Second", new Vector3(0, 9, 0));
        // Two entries carry the same id: the first, at height 5, must win over the second, at
        // height 9.
        model.Add(new RegisterBonesView { _SocketBoneDates = [new("Mast", first), new("Mast", second)] });
        _App.Step();
        // The data asks for (1, 1, 1), but the weapon must sit on the bone, so the bone's place
        // counts.
        view.UpdateWithData(new TransformViewData { Position = Vector3.One, Rotation = Quaternion.Identity });
        Assert.Equal(first.Position, _Root.Transform.Position);
    }

    /// <summary>
    /// The part starts at 20 degrees and turns 30 in the one second. A target at 90 degrees gives
    /// 50, one at -90 gives -10, and one at 45 is reached. One straight behind brings it back to 0,
    /// and one at the view's own place leaves it at 20.
    /// </summary>
    [Theory]
    [InlineData(10, 0, 50)]
    [InlineData(-10, 0, -10)]
    [InlineData(0, -10, 0)]
    [InlineData(10, 10, 45)]
    [InlineData(0, 0, 20)]
    public void A_follower_turns_at_its_own_speed_also_on_a_view_that_is_used_again(float x, float z, float yaw)
    {
        var item = new SceneObject("Director", _Root) { Transform = { LocalEuler = new Vector3(0, 20, 0) } };
        item.Add(new FollowerItem { RotationSpeed = 30 });
        var view = _Root.Add(new FollowersView { _ViewRoot = _Root });
        var entity = World.Create(new TargetData { TargetPosition = new Vector3(x, 0, z) });
        _Range.Get<IVisionService>().SetEntityVision(entity, true);
        // The view is initialised and cleaned up once before Show does so again, as when it serves
        // a second entity. Anything left from the first use would spoil the angle.
        view.InitializeView(World, entity);
        view.CleanUpView(World, entity);
        Show(view, entity, seconds: 1);
        // The difference is taken around the circle, so -10 and 350 count as the same angle.
        Assert.Equal(0, Maths.DeltaAngle(yaw, item.Transform.LocalEuler.Y), 1f);
    }

    [Fact]
    public void A_helicopter_on_deck_spreads_its_blades_before_they_turn_and_folds_them_when_they_stand()
    {
        var shape = new UnitShape(UnitForm.Helicopter, Length: 2, Width: 2);
        var hull = ModelObjects.Unit(shape, _Root);
        var rotors = Rotors.AddTo(hull, shape);
        FoldingBlades.AddTo(hull, shape, rotors);
        var blades = hull.Object.Require<FoldingBlades>();
        var launcher = World.Create(new SelectedWeaponTag());
        var view = _Root.Add<LauncherHelicopterRotarView>();

        // The blades take about a second to spread. Halfway through, the rotors must still stand.
        Show(view, launcher, seconds: 0.5f);
        Assert.Equal(0, rotors.Spin);
        Assert.InRange(blades.Spread, 0.4f, 0.6f);
        Show(view, launcher, seconds: 2.5f);
        Assert.Equal((1, 1), (rotors.Spin, blades.Spread));

        // The tag is disabled and not removed, so the view has to ask whether it is enabled.
        World.Disable<SelectedWeaponTag>(launcher);
        Show(view, launcher, seconds: 1);
        // One second later the rotors are still running down, and the blades may not fold until
        // they stand. Two seconds more are enough for both.
        Assert.Equal(1, blades.Spread);
        Assert.InRange(rotors.Spin, 0.2f, 0.5f);
        Show(view, launcher, seconds: 2);
        Assert.Equal((0, 0), (rotors.Spin, blades.Spread));
    }

    [Fact]
    public void Parts_of_a_model_turn_as_the_children_of_its_entity_stand()
    {
        var body = new SceneObject("Body");
        var turret = new SceneObject("Turret", body) { Transform = { LocalEuler = new Vector3(0, 35, 0) } };
        // The turret is listed as a child of the body, and its 35 degrees are what the part has to
        // take over.
        body.Add(new ChildEntityViewsAuthoring { Childs = [turret] });
        var view = _Root.Add<RefreshChildTransformsView>();
        var part = new SceneObject("Part", _Root);
        part.Add(new RegisterRefreshChildTransformsView { _ChildViews = [part.Transform] });

        // Show gets the entity that holds the list of children, which is the body's.
        Show(view, World.First<ChildEntityViewElement>(), seconds: 0.1f);

        Assert.Equal(35, part.Transform.Forward.Heading(), 0.1f);
    }

    [Fact]
    public void A_weapon_can_be_attached_to_a_slot_of_its_ships_view()
    {
        Physics.OceanAuthoring.Build([]);
        uint id = _Range.Spawn("tarrick");
        _App.RunFor(0.2f);
        var ship = _Range.ViewOf(_Range.Find(id));
        var slots = new[] { ship.AddPoint("Fore", Vectors.Forward), ship.AddPoint("Aft", -Vectors.Forward) };
        ship.Add(new WeaponSlotsContainer { Slots = slots });
        var weapon = World.Create(new OwnerData { Entity = _Range.Find(id) });
        // Slots count from 0, so 1 is the second of them, Aft.
        World.Add(weapon, new WeaponPositionSlotData { SlotId = 1 });
        var view = _Root.Add<WeaponView>();
        view.InitializeView(World, weapon);

        view.Init(World, weapon);

        Assert.Equal(slots[1].Position, _Root.Transform.Position);
    }

    /// <summary>
    /// Both 15 and -20 lie outside the corridor from -10 to 10 and are held to its ends, which show
    /// as 10 / 20 and -10 / 20 of its width. The corridor from 5 to 5 has no width and must show 1.
    /// </summary>
    [Theory]
    [InlineData(15, -10, 10, 0.5f)]
    [InlineData(-20, -10, 10, -0.5f)]
    [InlineData(2, 5, 5, 1)]
    public void A_vehicles_speed_is_a_share_of_its_corridor(float speed, float least, float most, float shown)
    {
        var view = _Root.Add(new VehicleSpeedAnimationView { _SpeedCorridor = new Vector2(least, most) });
        var animator = AddAnimator(VehicleSpeedAnimationView.NormalizedSpeed);
        // No speed is handed to the view. The root is moved by speed times the frame's time, and
        // the view works it out from that movement.
        Show(view, World.Create(), seconds: 0.2f, () => _Root.Transform.Position += Vectors.Forward * speed * _App.Clock.DeltaTime);
        Assert.Equal(shown, animator.GetFloat(VehicleSpeedAnimationView.NormalizedSpeed), 0.01f);
    }

    /// <summary>
    /// Run counts links of 0.1. A speed of 2 for one second is 20 links. A turn of 90 degrees moves
    /// a belt 0.5 from the middle along an arc of about 0.785, so 8 links, ahead to port and back
    /// to starboard.
    /// </summary>
    [Theory]
    [InlineData(2, 0, 20, 20)]
    [InlineData(-2, 0, -20, -20)]
    [InlineData(0, 90, 8, -8)]
    public void Each_belt_runs_as_far_as_its_own_side_of_the_vehicle_moves(float speed, float turn, float port, float starboard)
    {
        var vehicle = _Root.Add<VehicleSpeedAnimationView>();
        BeltDrive AddBelt(float side) => _Root.AddPoint(UnitBuilder.Belt, new Vector3(side, 0, 0)).Object
            .Add(new BeltDrive { Vehicle = vehicle, LinkLength = 0.1f });
        BeltDrive[] belts = [AddBelt(-0.5f), AddBelt(0.5f)];
        _App.Step();
        Drive();
        Assert.Equal((port, starboard), (MathF.Round(belts[0].Run), MathF.Round(belts[1].Run)));

        // On a boat the belts stand still.
        vehicle._Enable = false;
        // The vehicle moves as before, but Run must keep the values of the first drive.
        Drive();
        Assert.Equal((port, starboard), (MathF.Round(belts[0].Run), MathF.Round(belts[1].Run)));

        void Drive()
        {
            // The limit lies just under one second, so that rounding in the summed frame times
            // does not add another frame.
            for (float time = 0; time < 0.999f; time += _App.Clock.DeltaTime)
            {
                _Root.Transform.Position += _Root.Transform.Forward * speed * _App.Clock.DeltaTime;
                _Root.Transform.Rotation *= Rotations.Euler(0, turn * _App.Clock.DeltaTime, 0);
                _App.Step();
            }
        }
    }

    [Theory]
    [InlineData(0.5f, 1)]
    [InlineData(-0.5f, -1)]
    public void A_submarines_planes_follow_its_sinking_and_survive_a_frame_without_time(float sinking, float shown)
    {
        var view = _Root.Add<SubmarineAnimationView>();
        var animator = AddAnimator(SubmarineAnimationView.VerticalRudderAngle, SubmarineAnimationView.DiveMode);
        var entity = World.Create();
        view.InitializeView(World, entity);
        // This update comes with no step and no movement since the view was initialised. A
        // division by zero time here would leave a value that spoils the angle below.
        view.UpdateView(World, entity);
        view.CleanUpView(World, entity);
        Show(view, entity, seconds: 6, () => _Root.Transform.Position -= Vectors.Up * sinking * _App.Clock.DeltaTime);
        Assert.Equal(shown, animator.GetFloat(SubmarineAnimationView.VerticalRudderAngle), 0.01f);
    }

    /// <summary>
    /// Slot 2 belongs to group 0 and slot 1 to group 3. Group 3 therefore shows 1 while it is
    /// available, and in the menu even when it is not. Group 1 has no slot, which shows as -1.
    /// </summary>
    [Theory]
    [InlineData(3, true, false, 1)]
    [InlineData(3, false, false, -1)]
    [InlineData(3, false, true, 1)]
    [InlineData(1, true, false, -1)]
    public void The_active_slot_is_that_of_the_selected_group_while_it_can_fire(int selected, bool available, bool inMenu, int slot)
    {
        if (inMenu)
            _Range.Get<Contexts.GameContextInfoService>().SetMode(Contexts.GameContextType.Menu);
        var view = _Root.Add(new WeaponAnimationView { WeaponSlotStates = [new(0, 2), new(3, 1)] });
        var animator = AddAnimator(WeaponAnimationView.ActiveSlotIndex);
        var pawn = World.Create(new SelectedWeaponGroupData { Id = selected });
        var group = World.Create(new SocketGroupId { Id = selected });
        World.Add(group, new WeaponGroupData { Available = available });
        World.AddBuffer<SocketGroupElementData>(pawn).Add(new SocketGroupElementData { Entity = group });
        Show(view, pawn, seconds: 0.1f);
        Assert.Equal(slot, animator.GetInt(WeaponAnimationView.ActiveSlotIndex));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_ramp_is_open_while_a_landing_is_possible(bool possible)
    {
        var view = _Root.Add<StraightLandingAnimationView>();
        var animator = AddAnimator(StraightLandingAnimationView.Landing);
        // The parameter starts at the opposite value, so the check passes only if the view has
        // written it.
        animator.SetBool(StraightLandingAnimationView.Landing, !possible);
        Show(view, World.Create(new StraightLandingSectorData { IsLandingPossible = possible }), seconds: 0.1f);
        Assert.Equal(possible, animator.GetBool(StraightLandingAnimationView.Landing));
    }

    /// <summary>
    /// The parameters start at 0 and must be named here before a view sets them.
    /// RegisterAnimatorView is what links the animator to the views on the root.
    /// </summary>
    Animator AddAnimator(params string[] parameters)
    {
        var model = new SceneObject("Model", _Root);
        var animator = model.Add(new Animator { Parameters = parameters.ToDictionary(name => name, _ => 0f) });
        model.Add(new RegisterAnimatorView { _Animator = animator });
        return animator;
    }

    /// <summary>
    /// Each frame steps the App, then moves the object, then updates the view, so the view sees a
    /// movement that fits the current DeltaTime. The view is not cleaned up at the end, so a second
    /// call goes on from the state the first one left.
    /// </summary>
    void Show(IEntityView view, Entity entity, float seconds, Action? eachFrame = null)
    {
        view.InitializeView(World, entity);
        for (float time = 0; time < seconds; time += _App.Clock.DeltaTime)
        {
            _App.Step();
            eachFrame?.Invoke();
            view.UpdateView(World, entity);
        }
    }
}
