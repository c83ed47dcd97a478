using Vantor.Bodies;

namespace Zeph.Air.Landing;

/// <summary>While a ship has its landing craft selected, it is gently steered so that a beach lies in the middle of its sector.</summary>
public sealed class StraightLandingVesselAssistSystem : EntitySystem
{
    /// <summary>Seconds ahead for which the help predicts the ship's position.</summary>
    const float Foresight = 2;

    static readonly Query _SelectedLandings =
        Query.All<VehicleSocketGroup, StraightLandingTag, SelectedSocketGroupTag, OwnerData, ActiveLandingZoneData>().And<LocalTag>();

    protected override void OnUpdate()
    {
        foreach (var group in World.Each(_SelectedLandings))
        {
            var ship = World.OwnerOf(group);
            if (World.IsLiving(ship) && World.TryGet(ship, out StraightLandingSectorData sector))
                Assist(World.Body(ship), sector, World.Get<MoveData>(ship).Value);
        }
    }

    void Assist(Body ship, in StraightLandingSectorData sector, Vector2 helm)
    {
        float heading = ship.Transform.Forward.Heading();
        float comingHeading = heading + Foresight * ship.WorldAngularVelocity.Y * Maths.ToDegrees;
        var comingPosition = (ship.Transform.Position + Foresight * ship.Velocity.Linear).WithY(0);
        var wish = ship.Transform.TransformDirection(helm.AtHeight(0));

        // The middle of the sector, not the bow: a ship with a dock lands over its stern, and so backs towards the beach.
        var comingMiddle = Direction(comingHeading + sector.MiddleAngle());
        if (Vector3.Dot(comingMiddle, wish) < 0)
            return;

        float radius = sector.MeanRadius();
        var aim = comingPosition + comingMiddle * radius;
        var lever = ship.Transform.Position.WithY(0) + Direction(heading + sector.MiddleAngle()) * radius;
        float size = (sector.MaxDistance - sector.MinDistance + radius * sector.Width() * Maths.ToRadians) / 2;

        foreach (var beach in World.Each<StraightLandingZoneData, OwnerData>())
        {
            var waterline = World.Get<WorldMatrix>(World.Get<StraightLandingZoneData>(beach).SpawnPoint);
            if (!sector.Reaches(comingPosition, comingHeading, waterline))
                continue;

            var miss = waterline.Position.WithY(0) - aim;
            float consent = Maths.Clamp01(Vector3.Dot(miss.Normalized(), wish) + 1);
            ship.ApplyImpulse(miss * (sector.AssistForce / size * consent * ship.Data.Mass * DeltaTime), lever);
        }
    }

    static Vector3 Direction(float heading) => Rotations.Euler(0, heading, 0).Forward();
}
