namespace Zeph.Models.Shapes;

/// <summary>
/// The joints of a weapon, without any mesh. The yaw part turns about the foot of the weapon; the pitch part hangs in it at
/// <paramref name="PitchPivot"/>; the muzzles lie in the pitch part and fire along its +z.
/// </summary>
/// <param name="RestElevation">Degrees above the horizon at which the pitch part rests; launchers never leave it.</param>
/// <param name="Scale">How much larger than drawn the whole weapon is; the points above include it.</param>
public sealed record WeaponRig(Vector3 PitchPivot, IReadOnlyList<Vector3> Muzzles, float RestElevation, float Scale)
{
    public static WeaponRig Of(WeaponLook look)
    {
        var rig = look.Form switch
        {
            WeaponForm.Gun => Row(new(0, 0.27f, 0.14f), 0.13f, 1.05f, 4),
            WeaponForm.HeavyGun => Row(new(0, 0.29f, 0.36f), 0.27f, 1.55f, 4),
            WeaponForm.Mortar => Row(new(0, 0.26f, 0.05f), 0.16f, 0.62f, 35),
            WeaponForm.AutoCannon => Row(new(0, 0.21f, 0.04f), 0.07f, 0.52f, 8),
            WeaponForm.PointDefence => Row(new(0, 0.24f, 0), 0.03f, 0.36f, 10),
            WeaponForm.Flak => Row(new(0, 0.22f, 0.02f), 0.07f, 0.5f, 20),
            WeaponForm.SkyLauncher => Stack(new(0, 0.3f, 0), 0.13f, 0.24f, 20),
            WeaponForm.Canisters => Stack(new(0, 0.3f, 0), 0.18f, 0.42f, 28),
            WeaponForm.Cells => Stack(new(0, 0.1f, 0), 0.34f, 0.05f, 90),
            WeaponForm.Silo => Row(new(0, 0.16f, 0), 0.4f, 0.05f, 90),
            WeaponForm.TorpedoTubes => Row(new(0, 0.17f, 0), 0.105f, 0.42f, 0),
            _ => Row(Vector3.Zero, 0.1f, 0.1f, 0),
        };
        float scale = (look.Form == WeaponForm.HeavyGun ? 1.16f : 1) + 0.02f * (look.Tier - 1);
        return new WeaponRig(rig.PitchPivot * scale, [.. rig.Muzzles.Select(muzzle => muzzle * scale)], rig.RestElevation, scale);

        WeaponRig Row(Vector3 pivot, float gap, float reach, float elevation) => Grid(pivot, gap, reach, elevation, look.Barrels);

        WeaponRig Stack(Vector3 pivot, float gap, float reach, float elevation) => Grid(pivot, gap, reach, elevation, 2);

        WeaponRig Grid(Vector3 pivot, float gap, float reach, float elevation, int inRow)
        {
            int count = Math.Max(1, look.Barrels), columns = Math.Clamp(inRow, 1, count), rows = (count + columns - 1) / columns;
            var muzzles = new Vector3[count];
            for (int i = 0; i < count; i++)
                muzzles[i] = new Vector3((i % columns - (columns - 1) / 2f) * gap, (i / columns - (rows - 1) / 2f) * gap, reach);
            return new WeaponRig(pivot, muzzles, elevation, 1);
        }
    }
}
