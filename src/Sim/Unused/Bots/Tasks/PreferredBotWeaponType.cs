using Vantor.Behaviour;

namespace Zeph.Bots.Tasks;

/// <summary>Whether this is the kind of weapon that the bots are to prefer.</summary>
[UnusedByGame]
public sealed class PreferredBotWeaponType : ConditionTask
{
    [Dependency] readonly AIService _AIService = null!;

    public required Bots.PreferredBotWeaponType TargetBotWeaponType { get; init; }

    protected override bool OnCheck() => TargetBotWeaponType == _AIService.TargetBotWeaponType;
}
