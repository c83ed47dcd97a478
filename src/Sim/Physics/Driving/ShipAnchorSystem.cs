namespace Zeph.Physics.Driving;

/// <summary>Pins place and heading of an anchored ship; it still heaves, pitches and rolls.</summary>
public sealed class ShipAnchorSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var ship in World.Each<ShipAnchorData, TransformData>())
        {
            var anchor = World.Get<ShipAnchorData>(ship);
            ref var pose = ref World.Get<TransformData>(ship);
            pose.Position = anchor.ShipFixPosition.AtHeight(pose.Position.Y);
            pose.Rotation = Rotations.Euler(pose.Rotation.ToEuler().WithY(anchor.ShipYRotation));
        }
    }
}
