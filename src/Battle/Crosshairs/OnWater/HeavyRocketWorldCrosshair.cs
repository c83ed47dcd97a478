using Vantor.Drawing;
using Zeph.Core;
using Zeph.Detection;
using Zeph.Hud.Widgets;
using Zeph.Lifecycle;
using Zeph.Projectiles;
using Zeph.Weapons;

namespace Zeph.Crosshairs.OnWater;

/// <summary>
/// For heavy rockets, seen from above: the burst under the sight with the time of flight, the limits of the range, where the
/// target will be by then, and where the rockets under way will come down.
/// </summary>
sealed class HeavyRocketWorldCrosshair : IWorldCrosshair
{
    const float ShipLineWidth = 0.3f;

    /// <summary>The sine of the camera's downward angle. From lower down, the marks would lie across the whole picture.</summary>
    const float SeenFromAbove = 0.7f;

    readonly SceneObject _Root;
    readonly WorldSplashCrosshairView _Reticle;
    readonly Shape _ShipDirection;
    readonly FlightTimeLabel _TimeText;
    readonly WorldBorderCrosshairView _Border;
    readonly HeavyRocketWorldPredictionView _Prediction;
    readonly WorldTargetViews _Targets;

    /// <summary>The last enemy in the sight. To hit her on the move, the player has to aim beside her.</summary>
    Entity _Prey;

    public HeavyRocketWorldCrosshair(SceneObject parent)
    {
        _Root = new SceneObject("Heavy rocket", parent);
        _Border = new WorldBorderCrosshairView(_Root);
        _Reticle = new WorldSplashCrosshairView("reticle", _Root);
        _ShipDirection = _Reticle.Line(Color.White);
        _TimeText = new FlightTimeLabel(_Reticle);
        _Prediction = new HeavyRocketWorldPredictionView(_Root);
        _Targets = new WorldTargetViews(_Root);
    }

    public void Enable(bool isShown) => _Root.Active = isShown;

    public void Setup(World world, Entity group, Entity pawn)
    {
        var design = world.Get<WeaponGroupStaticData>(group);
        var range = world.Get<WeaponRangeData>(group);
        _Reticle.SetSplash(design.DamageSplashRadius, design.DetectionRadius);
        _Border.SetRange(range.MinRange, range.MaxRange);
        _Prey = Entity.Null;
    }

    public void Update(World world, Entity group, Entity pawn, Camera camera)
    {
        _Root.Active = -camera.Transform.Forward.Y > SeenFromAbove;

        // Not the picture's own view, which shakes while the aim holds.
        var view = world.Singleton<CameraInfo>();
        float heading = view.Up.Heading();
        var ship = world.PositionOf(pawn);
        _Border.Place(ship);
        _Border.SetStatus(world.Get<WeaponGroupData>(group).TargetIsOutOfRange);
        ShowReticle(world, group, ship, new Ray(view.Position, view.Forward), heading);
        ShowRockets(world, group, pawn, heading);

        // In the frame of the choice this is still the former weapon's target, perhaps an aircraft.
        var target = world.Get<TargetData>(pawn).Target;
        if (world.IsInLayers(target, world.Get<FocusingData>(group).FocusingTargetLayers))
            _Prey = target;
        if (world.IsLiving(_Prey) && world.CheckLocalVisible(_Prey))
            _Prediction.Show(_Prey, world.PositionOf(_Prey), world.GetPrediction(_Prey, world.FirstWeaponOf(group)));
        else
            _Prediction.FadeOut();
    }

    void ShowReticle(World world, Entity group, Vector3 ship, Ray sight, float heading)
    {
        float toWater = sight.DistanceTo(new Plane(Vectors.Up, -SeaMark.Height)) ?? 0;
        _Reticle.Shown(toWater > 0).Place(sight.At(toWater), heading);

        var status = world.Get<WeaponGroupStatusData>(group).Status;
        _Reticle.SetStatus(status);
        _Reticle.Point(_ShipDirection, ship, ShipLineWidth);
        _ShipDirection.Color = status is WeaponStatus.OutOfRangeBlock ? Palette.Bad.WithAlpha(0.7f) : HudKit.White(0.45f);

        float seconds = world.RocketSecondsTo(_Reticle.Position, world.FirstWeaponOf(group));
        _TimeText.Show(seconds, above: world.Get<WeaponGroupStaticData>(group).DetectionRadius);
    }

    void ShowRockets(World world, Entity group, Entity pawn, float heading)
    {
        var design = world.Get<WeaponGroupStaticData>(group);
        if (world.TryGetBuffer<LaunchedHeavyRocketElement>(pawn, out var rockets))
        {
            foreach (var rocket in rockets)
            {
                if (!world.TryGet(rocket.Value, out ProjectileTrajectoryTargetData goal))
                    continue;

                var position = world.Get<TransformData>(rocket.Value).Position;
                _Targets.Show(
                    new ExpectedImpact(position, goal.Position, design.DamageSplashRadius, design.DetectionRadius,
                        goal.FlyTime, goal.InitialFlyTime),
                    heading);
            }
        }

        _Targets.EndFrame();
    }
}

/// <summary>The least and the greatest range around the ship; they turn red while the sight is outside them.</summary>
sealed class WorldBorderCrosshairView : SeaMark
{
    const float LineWidth = 0.6f, GlowWidth = 10;

    readonly Ring _MinLimitCircle, _MaxLimitCircle, _MinGlow, _MaxGlow;

    public WorldBorderCrosshairView(SceneObject parent) : base("range", parent)
    {
        _MinGlow = Band(Color.White);
        _MaxGlow = Band(Color.White).With(ring => ring.Fade = 1);
        _MinLimitCircle = Band(Color.White);
        _MaxLimitCircle = Band(Color.White);
    }

    /// <summary>The glow lies on the side that is out of range.</summary>
    public void SetRange(float least, float greatest)
    {
        Reach = greatest + GlowWidth;
        SetRadii(_MinLimitCircle, least - LineWidth, least);
        SetRadii(_MaxLimitCircle, greatest, greatest + LineWidth);
        SetRadii(_MinGlow, least - GlowWidth / 2, least);
        SetRadii(_MaxGlow, greatest, greatest + GlowWidth);
    }

    public void SetStatus(bool isOutOfRange)
    {
        var color = isOutOfRange ? Palette.Bad : HudKit.White(0.8f);
        _MinLimitCircle.Color = color;
        _MaxLimitCircle.Color = color;
        _MinGlow.Color = color.WithAlpha(0.05f);
        _MaxGlow.Color = color.WithAlpha(0.14f);
    }
}

/// <summary>Marks where the target will be when a rocket fired now arrives, with a line from where it is now.</summary>
sealed class HeavyRocketWorldPredictionView : SeaMark
{
    const float Radius = 2.2f, LineWidth = 0.35f, PredictionDamping = 5, FadeSeconds = 0.25f;

    /// <summary>Metres; no ship sails further during a rocket's flight.</summary>
    const float MaxLead = 150;

    readonly CanvasGroup _Group;
    readonly Shape _ShipDirection;
    Entity _Led;

    public HeavyRocketWorldPredictionView(SceneObject parent) : base("lead", parent)
    {
        Reach = MaxLead;
        _Group = this.Add(new CanvasGroup { Alpha = 0 });
        _ShipDirection = Line(Palette.Enemy.WithAlpha(0.8f));
        SetRadii(Band(Palette.Enemy), Radius - 2 * LineWidth, Radius).RimWidth = 1.5f;
    }

    public void Show(Entity target, Vector3 position, Vector3 lead)
    {
        float seconds = Clock.Current.DeltaTime;
        if (target != _Led)
        {
            _Led = target;
            _Group.Alpha = 0;
            Place(lead);
        }

        _Group.Alpha += seconds / FadeSeconds;
        Place(Vector3.Lerp(Position, lead, Maths.ApproachShare(PredictionDamping, seconds)));
        Point(_ShipDirection, position, LineWidth);
    }

    public void FadeOut()
    {
        _Led = Entity.Null;
        _Group.Alpha -= Clock.Current.DeltaTime / FadeSeconds;
    }
}
