/*
 * Adds the heat of shots and turns to each turret's buffer, clamps the sum to 0 to 1, then cools
 * it. Turns are measured from the angle that TurretDispersionInputSystem recorded, so this must
 * run after the turret has turned.
 */
namespace Zeph.Weapons.Aiming;

/// <summary>Last frame's shot and this frame's turn heat a turret, which widens its spread; then it cools.</summary>
public sealed class TurretDispersionBufferUpdateSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var turret in World.Each<TurretDispersionData>())
        {
            ref var spread = ref World.Get<TurretDispersionData>(turret);
            float heat = Maths.Clamp01(spread.Buffer + TakeHeatOfShot(turret) + HeatOfTurn(turret));
            spread.Buffer = heat * (1 - spread.CoolingCoeff * DeltaTime);
        }
    }

    float TakeHeatOfShot(Entity turret)
    {
        if (!World.TryGet(turret, out ShootDispersionData shot) || !shot.HasShoot)
            return 0;

        // Clearing the flag makes a shot count once; left set, it would heat the turret again on
        // the next update.
        World.Get<ShootDispersionData>(turret).HasShoot = false;
        return shot.ShootDispersionBufferIncrement;
    }

    /// <summary>
    /// Either direction heats, and the short way counts: from 179 to -179 degrees is 2, which at an
    /// increment of 0.01 adds 0.02.
    /// </summary>
    float HeatOfTurn(Entity turret) => World.TryGet(turret, out RotationDispersionData turn) && World.TryGet(turret, out RotationData now)
        ? MathF.Abs(turn.TurnDispersionBufferIncrement * Maths.DeltaAngle(turn.PreviousRotationAngle, now.CurrentRotationAngle))
        : 0;
}
