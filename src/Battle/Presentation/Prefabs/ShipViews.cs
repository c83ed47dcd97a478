using Quill.EcsView;
using TamberLib.Fleet.Equipment;
using Vantor.Animation;
using Vantor.Drawing.Outdoors;
using Zeph.Bots;
using Zeph.CameraControl;
using Zeph.EcsView;
using Zeph.Hud.Zooming;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Markers;
using Zeph.Models;
using Zeph.Models.Shapes;
using Zeph.Presentation.Animators;
using Zeph.Presentation.Registration;
using Zeph.Presentation.Ships;
using Zeph.Presentation.StatusEffects;
using Zeph.Presentation.VFX;
using Zeph.Presentation.Visibility;

namespace Zeph.Presentation.Prefabs;

/// <summary>The view of every ship, from its item file.</summary>
static class ShipViews
{
    /// <summary>The length and beam, in metres, of the destroyer that effects are sized for.</summary>
    const float PlainLength = 18, PlainBeam = 2.5f;

    /// <summary>The length of the hulls that spray effects are drawn for.</summary>
    const float SprayLength = 10;
    const float ScrewsFollowRate = 0.7f;
    const float DirectorDegreesASecond = 40;

    /// <summary>The share of a hull's length that can burn. At its narrow ends a fire would burn beside it.</summary>
    const float DeckShare = 0.85f;

    /// <summary>The share of its top speed from which a hull has its whole wake.</summary>
    const float FullWakeFrom = 0.85f;

    /// <summary>Where a wreck burns: shares of the beam and of the length from its middle.</summary>
    static readonly Vector2[] _Hearths = [new(0.1f, 0.25f), new(-0.4f, 0.13f), new(0.35f, -0.1f), new(-0.1f, -0.36f)];

    [TemplateFamily(PrefabEntityViewConfig.Folder)]
    static IEnumerable<Template> All() => ItemCatalogue.Shipped.All<ShipItem>()
        .Select(ship => ViewItems.View(PrefabEntityViewConfig.Folder, ship.Id, root => Fill(root, ship)));

    /// <summary>All that a hull shows, be it a ship's or an escort's. Its model must already be below the root.</summary>
    public static void AddHull(SceneObject root, ModelView model, ShipLayout layout, float fullSpeed)
    {
        var (shape, cues) = (layout.Shape, ViewCues.Shipped);
        float byLength = MathF.Sqrt(shape.Length / PlainLength), byBeam = MathF.Sqrt(shape.Beam / PlainBeam);
        root.Add<ShipView>();
        root.Add(new CameraObstacleView
        {
            Obstacle = new CameraObstacleData
            {
                Size = new Vector3(shape.Beam, layout.Height, shape.Length),
                RoofAt = place => layout.RoofAt(place.X, place.Y),
            },
        });
        root.Add(new ShipTrailView
        {
            _VFXName = DrivenEffects.ShipTrail,
            _Wake = AddWake(root, layout, fullSpeed),
            _NosePosition = layout.Bow,
            _StemPosition = layout.Stern,
            _Scale = byLength,
            _SprayVFXName = cues.Of(shape.Style).SprayVfx,
            _SprayPoint = cues.Of(shape.Style).SprayVfx is null ? null : root.AddPoint("Spray", Vector3.Zero),
            _SprayScale = shape.Length / SprayLength,
        });
        root.Add(new ShipEngineView
        {
            _VFXName = cues.Of(shape.Style).EngineVfx,
            _SFXName = cues.Of(shape.Style).EngineSfx,
            _ThrottleDamping = ScrewsFollowRate,
            _Model = model,
        });
        root.Add(new VehicleEngineSmokeView { _SmokeVFXName = DrivenEffects.EngineSmoke, _Scale = byBeam });
        root.Add(new ShipCollisionView
        {
            _GroundCollisionSoundEffect = cues.Collision.GroundSfx,
            _ShipCollisionSoundEffect = cues.Collision.ShipSfx,
            _BurstVFXName = cues.Collision.Burst,
        });
        root.Add(new VfxDeathView { _OverrideTransform = root.AddPoint("Magazine", Vectors.Up * shape.Freeboard), _Scale = byLength });
        root.Add(new WreckView { _Hearths = [.. _Hearths.Select(Hearth)], Cues = cues.Wreck, _Scale = byBeam });
        root.Add(new WoundsView { Model = model, Layout = layout, Cues = cues.Harm, _Scale = byBeam });
        root.Add<ScorchView>();
        root.Add(new PennantView { Model = model });
        root.Add(new OutlineVisibilityView { _Model = model });
        root.Add(new ClearSightView { HalfLength = shape.Length / 2 });
        AddDeck(root, layout.DeckAt(0), shape.Beam, DeckShare * shape.Length);
        root.Add(shape.Style == ShipStyle.Submarine ? new SubmarineAnimationView() : new ShipAnimationView());
        root.Add(new FollowersView { _ViewRoot = model.Object });
        FitOut(model, layout);

        Transform Hearth(Vector2 share)
        {
            var place = share * new Vector2(WaterlineBeam(shape), shape.Length);
            return root.AddPoint("Hearth", place.AtHeight(layout.FloorAt(place.X, place.Y)));
        }
    }

    /// <summary>Shows fires and leaks on a rectangle above the unit's middle.</summary>
    public static void AddDeck(SceneObject root, float height, float width, float length)
    {
        var cues = ViewCues.Shipped.Harm;
        root.AddPoint("Deck", Vectors.Up * height).Object.Add(new DeckSurfaceView { Width = width, Length = length });
        root.Add(new ShipStatusEffectView
        {
            FireVFXName = cues.Fire,
            FireSFXName = cues.FireSfx,
            SinkVFXName = cues.Flooding,
            SinkSFXName = cues.FloodingSfx,
        });
    }

    static void Fill(SceneObject root, ShipItem ship)
    {
        var model = ModelObjects.Ship(ship.Model, root, onDemand: true);
        root.Add<TransformView>();
        root.Add(new HighResView { Item = ship, Model = model.Body });
        root.Add(new ShipVisibilityView { ViewRoot = model.Object, Fades = true });
        root.Add<ShipCamouflageView>();
        root.Add<BonesView>();
        root.Add<RawNetworkView>();
        model.Object.Add(new RegisterBonesView
        {
            _SocketBoneDates = [.. Enumerable.Range(0, ship.Model.Mounts.Count).Select(model.AddSeat).Select(Bone)],
        });
        root.Add(new BehaviorTreeOwnerEntityView { Trees = BehaviorTreeContainer.OfShips });
        if (ship.Slots.Any(slot => slot.LandingType == LandingType.Straight))
            root.Add<StraightLandingAnimationView>();
        AddHull(root, model.Body, model.Layout, ship.Handling.MaxVelocity);
        CameraTargets.AddShip(root, ship.Model);
        ZoomPicture.AddTo(root, model.Body);
        root.AddMarkers(ship, model.Layout.Height);
        if (ship.Diving is null)
            return;

        root.Add(new WeaponAnimationView { WeaponSlotStates = [.. MissileGroups(ship).Select(group => new WeaponSlotState(group, 0))] });
        var cues = ViewCues.Shipped.Dive;
        root.Add(new SubmarineDiveView
        {
            _VentVFXName = cues.Vent,
            _DiveVFXName = cues.Dive,
            _RiseVFXName = cues.Rise,
            _BubblesVFXName = cues.Bubbles,
            _Reach = new Vector2(ship.Model.Beam, ship.Model.Length) / 2,
            DiveSFXName = cues.DiveSfx,
            RiseSFXName = cues.RiseSfx,
        });
    }

    /// <summary>The groups whose missiles stand upright under the hatches of a submarine.</summary>
    static IEnumerable<int> MissileGroups(ShipItem ship) => ship.Slots.Index()
        .Where(slot => slot.Item.SlotType is EquipmentSlotType.GuidedMissile or EquipmentSlotType.StrategicMissile)
        .Select(slot => slot.Index);

    /// <summary>A weapon that names a seat, such as "Seat 2", is attached to the model instead of following its entity.</summary>
    static SocketBoneData Bone(SceneObject seat) => new(seat.Name, seat.Transform);

    /// <summary>The bow wave runs a little ahead of the wake itself, so the wake ends short of the stem.</summary>
    static Wake AddWake(SceneObject root, ShipLayout layout, float fullSpeed)
    {
        float front = layout.Bow.Z - 0.03f * layout.Shape.Length, back = layout.Stern.Z;
        return root.AddPoint("Wake", Vectors.Forward * (front + back) / 2).Object
            .Add(new Wake { Length = front - back, Beam = WaterlineBeam(layout.Shape), FullSpeed = FullWakeFrom * fullSpeed });
    }

    /// <summary>Marks screws and funnels in the model, and adds what moves its rudders.</summary>
    static void FitOut(ModelView model, ShipLayout layout)
    {
        var host = model.Object;
        foreach (var screw in Screws(layout))
            host.AddPoint("Screw", screw).Object.Add<ShipEngineViewPivot>();
        foreach (var mouth in layout.Funnels)
            host.AddPoint("Exhaust", mouth).Object.Add<ShipEngineSmokeViewPivot>();

        model.PartAppeared += part =>
        {
            if (part.Name == ModelView.Director)
                part.Add(new FollowerItem { RotationSpeed = DirectorDegreesASecond });
        };

        var animator = host.Add(new Animator
        {
            Parameters =
            {
                [ShipAnimationView.HorizontalRudderAngle] = 0,
                [SubmarineAnimationView.VerticalRudderAngle] = 0,
                [SubmarineAnimationView.DiveMode] = 0,
                [StraightLandingAnimationView.Landing] = 0,
                [WeaponAnimationView.ActiveSlotIndex] = WeaponAnimationView.NoSlot,
            },
        });
        host.Add(new ControlSurfaces { Animator = animator, Model = model });
        host.Add(new RegisterAnimatorView { _Animator = animator });
        host.Add<RegisterShipEnginePivotsView>();
        host.Add<RegisterVehicleEngineSmoke>();
    }

    /// <summary>For a craft driven by fans, the places where their blast meets the water.</summary>
    static Vector3[] Screws(ShipLayout layout)
    {
        var shape = layout.Shape;
        if (shape.Style == ShipStyle.Submarine)
            return [layout.Stern.WithY(layout.Outline.AxisHeight(0))];
        var place = shape.Style is ShipStyle.Hovercraft or ShipStyle.WingShip
            ? layout.Stern + new Vector3(0.25f * WaterlineBeam(shape), 0.1f, 0)
            : new Vector3(0.19f * shape.Beam, -0.8f * shape.Draught, -0.47f * shape.Length);
        return [place, place.WithX(-place.X)];
    }

    static float WaterlineBeam(ShipShape shape) => 2 * new HullOutline(shape).HalfWidth(0);
}
