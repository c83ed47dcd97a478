/*
 * Refreshes the world's LocalInputData from the player's controls at each update, for the movement
 * systems to read as a singleton.
 */
using Zeph.Devices;

namespace Zeph.Physics.LocalInput;

/// <summary>Copies the player's actions into the world; no other system asks a device.</summary>
public sealed class InputSystem : EntitySystem
{
    [Dependency] readonly InputService _InputService = null!;

    protected override void OnCreate() => World.Create(new LocalInputData());

    protected override void OnUpdate()
    {
        var player = _InputService.InputControls.Player;
        foreach (var entity in World.Each<LocalInputData>())
        {
            // Set field by field through the ref: ShipMovement is written by ShipGearInputSystem,
            // and a new struct would wipe it.
            ref var input = ref World.Get<LocalInputData>(entity);
            input.StickMovement = player.StickMovement.Vector;
            input.TouchDelta = player.TouchDelta.Vector;
            input.Shoot = player.Shoot.IsDown;
        }
    }
}
