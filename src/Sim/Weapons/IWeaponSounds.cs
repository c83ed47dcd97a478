namespace Zeph.Weapons;

/// <summary>The part of a weapon's view that names the sounds which last for as long as it turns or fires.</summary>
public interface IWeaponSounds
{
    string? SfxRotate { get; }

    /// <summary>For a machine gun, the loop of a whole burst.</summary>
    string? OverwaterShootSfx { get; }

    string? MachinegunEndShootSfx { get; }
}
