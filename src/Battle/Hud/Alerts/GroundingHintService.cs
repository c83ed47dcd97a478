using Vantor.Bodies;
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
    const float LeastDepth = 2.5f;

    [Dependency] readonly AlertsPanelSettings _Panel = null!;

    float _SecondsFast, _SecondsAfloat;
    string? _Advice;

    protected override void Update()
    {
        var ship = Controlled;
        if (!World.Has<ShipControlsData>(ship) || !IsHeld(World.EngineOf(ship), ship))
            (_SecondsFast, _Advice) = (0, null);
        else
            Sound(ship);

        _Panel.Grounding.Show(_SecondsFast > SecondsUntilShown ? _Advice : null);
    }

    /// <summary>
    /// A ship that lies by a shore with its engine stopped needs no advice, unless the telegraph is only passing "Stop" on its way astern.
    /// </summary>
    bool IsHeld(in Engine engine, Entity ship) =>
        (engine.SelectedGear != 0 || _Panel.Grounding.Words is not null) && World.Get<BodyVelocity>(ship).Linear.Length() < SlowShare * engine.MaxVelocity;

    void Sound(Entity ship)
    {
        float step = Clock.Current.DeltaTime;
        _SecondsAfloat += step;
        foreach (var contact in World.Bodies.Contacts)
        {
            if (!contact.IsBetween(ship, PhysicsCategoryConfig.Ground))
                continue;

            (_SecondsAfloat, _Advice) = (0, WayOff(ship, contact.Point));
        }

        _SecondsFast = _SecondsAfloat > SecondsWithoutTouch ? 0 : _SecondsFast + step;
    }

    string WayOff(Entity ship, Vector3 touched)
    {
        if (World.TryGet(ship, out ShipDiveData diving) && diving.Dive && World.PositionOf(ship).Y > -LeastDepth)
            return "Game/Aground/Dived";

        var pose = World.Get<TransformData>(ship);
        return Vector3.Dot(touched - pose.Position, pose.Rotation.Forward()) > 0 ? "Game/Aground/Bow" : "Game/Aground/Stern";
    }
}
