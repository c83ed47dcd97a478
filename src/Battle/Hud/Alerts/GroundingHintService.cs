using Vantor.Bodies;
using Zeph.CameraControl;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Physics;

namespace Zeph.Hud.Alerts;

/// <summary>Tells a player whose ship is held fast by land which way leads off it.</summary>
public sealed class GroundingHintService : HudService
{
    /// <summary>A ship counts as stuck while it makes less than this share of its full speed.</summary>
    const float SlowShare = 0.12f;

    /// <summary>A ship that only brushes a shore gets no advice, and a short bounce takes none back.</summary>
    const float SecondsUntilShown = 1.5f, SecondsWithoutTouch = 1;

    /// <summary>Less deep than this, a submarine with full tanks rests on the ground too heavily for any engine.</summary>
    const float MinDepth = 2.5f;

    /// <summary>The part of a ship that counts as her bow or stern, in shares of her length from amidships.</summary>
    const float EndFrom = 0.2f, EndTo = 0.5f;

    /// <summary>Metres between an end and the land within which it counts as aground. The wider limit keeps the advice from flickering.</summary>
    const float Leeway = 0.3f, LeewayOnceSaid = 0.6f;

    /// <summary>For a ship that lies along a shore: without the rudder the engine only drives her against it, ahead and astern.</summary>
    const string Alongshore = "Game/Aground/Side";

    readonly List<Overlap> _Land = [];

    [Dependency] readonly AlertsPanelSettings _Panel = null!;

    float _SecondsAground, _SecondsAfloat;
    string? _Advice;

    protected override void Update()
    {
        var ship = Controlled;
        if (World.Has<ShipControlsData>(ship) && IsHeld(World.EngineOf(ship), ship))
            CheckGround(ship);
        else
        {
            _SecondsAground = 0;
            _Advice = null;
        }

        _Panel.Grounding.Show(_SecondsAground > SecondsUntilShown ? _Advice : null);
    }

    /// <summary>
    /// A ship that lies by a shore with its engine stopped needs no advice, unless the telegraph is only passing "Stop" on its way astern.
    /// </summary>
    bool IsHeld(in Engine engine, Entity ship) =>
        (engine.SelectedGear != 0 || _Panel.Grounding.Words is not null) && World.Get<BodyVelocity>(ship).Linear.Length() < SlowShare * engine.MaxVelocity;

    void CheckGround(Entity ship)
    {
        float step = Clock.Current.DeltaTime;
        _SecondsAfloat += step;
        foreach (var contact in World.Bodies.Contacts)
        {
            if (!contact.IsBetween(ship, PhysicsCategoryConfig.Ground))
                continue;

            _SecondsAfloat = 0;
            _Advice = AdviceFor(ship, contact.Point);
        }

        _SecondsAground = _SecondsAfloat > SecondsWithoutTouch ? 0 : _SecondsAground + step;
    }

    string AdviceFor(Entity ship, Vector3 touched)
    {
        if (World.TryGet(ship, out ShipDiveData diving) && diving.Dive && World.PositionOf(ship).Y > -MinDepth)
            return "Game/Aground/Dived";

        var pose = World.Get<TransformData>(ship);
        int end = Vector3.Dot(touched - pose.Position, pose.Rotation.Forward()) > 0 ? 1 : -1;
        if (World.TryGet(ship, out CameraObstacleData hull) && IsAtLand(pose, hull.Size, -end))
            return Alongshore;

        return end > 0 ? "Game/Aground/Bow" : "Game/Aground/Stern";
    }

    /// <summary>A ship's contact with an island is reported at a single point, so her other end has to be checked by itself.</summary>
    /// <param name="end">1 for the bow, -1 for the stern.</param>
    bool IsAtLand(in TransformData pose, Vector3 hull, int end)
    {
        float reach = hull.X / 2 + (_Advice == Alongshore ? LeewayOnceSaid : Leeway);
        var toEnd = pose.Rotation.Forward() * (end * hull.Z);
        return World.Bodies.OverlapCapsule(pose.Position + EndFrom * toEnd, pose.Position + EndTo * toEnd, reach,
            CollisionFilter.Against(PhysicsCategoryConfig.Ground), _Land);
    }
}
