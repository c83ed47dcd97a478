namespace Zeph.Lifecycle.Solo;

/// <summary>The rules of a <see cref="SoloBattle"/>. As the singleton of a world, they also say that it has no room.</summary>
[ContentKind]
public sealed class SoloBattleRules : DataAsset, IComponent
{
    public const string Path = "Config/" + nameof(SoloBattleRules);

    /// <summary>Metres a second up to which hulls only bump.</summary>
    public required float HarmlessRamSpeed { get; init; }

    /// <summary>What a ram does for each metre a second beyond that, as a share of the full health of the ship that deals it.</summary>
    public required float RamDamagePerSpeed { get; init; }

    /// <summary>How much of that a ship deals that merely lies in the way.</summary>
    public required float RamRecoil { get; init; }

    public required string HitEffect { get; init; }
    public required string HitSound { get; init; }
}
