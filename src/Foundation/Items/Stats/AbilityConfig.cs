/*
 * Holds the figures of one ability as plain fields and has no logic of its own, so nothing here
 * checks a range or a unit. The Stat attributes declare all fields but the id as stats. Their
 * names come from nameof, so renaming a field also renames its stat, and text that refers to the
 * old name no longer matches.
 */
using Quill.Configs;
using Quill.Stats;

namespace Zeph.Items.Stats;

/// <summary>The stats of an ability; times are seconds, and healing is a share of full health.</summary>
public sealed class AbilityConfig : IConfig
{
    public string Id = "";
    [Stat(nameof(AbilityType), typeof(DefaultStat<AbilityType>))] public AbilityType AbilityType;
    [Stat(nameof(Cooldown), typeof(DefaultStat<float>))] public float Cooldown;
    /// <summary>
    /// A count, but held as a float like TickCount; of the plain numbers here only AbilityLevel is
    /// an int.
    /// </summary>
    [Stat(nameof(UseCount), typeof(DefaultStat<float>))] public float UseCount;
    [Stat(nameof(ActivationDelay), typeof(DefaultStat<float>))] public float ActivationDelay;
    [Stat(nameof(Duration), typeof(DefaultStat<float>))] public float Duration;
    [Stat(nameof(HealAmount), typeof(DefaultStat<float>))] public float HealAmount;
    [Stat(nameof(TickCount), typeof(DefaultStat<float>))] public float TickCount;
    [Stat(nameof(AbilityUseType), typeof(DefaultStat<AbilityUseType>))] public AbilityUseType AbilityUseType;
    [Stat(nameof(AbilityTargetType), typeof(DefaultStat<AbilityTargetType>))] public AbilityTargetType AbilityTargetType;
    [Stat(nameof(PassiveTriggerValue), typeof(DefaultStat<float>))] public float PassiveTriggerValue;
    [Stat(nameof(SplashMinRadius), typeof(DefaultStat<float>))] public float SplashMinRadius;
    [Stat(nameof(SplashMaxRadius), typeof(DefaultStat<float>))] public float SplashMaxRadius;
    [Stat(nameof(Damage), typeof(DefaultStat<float>))] public float Damage;
    [Stat(nameof(EffectDuration), typeof(DefaultStat<float>))] public float EffectDuration;
    [Stat(nameof(DamageMult), typeof(DefaultStat<float>))] public float DamageMult;
    [Stat(nameof(Radius), typeof(DefaultStat<float>))] public float Radius;
    [Stat(nameof(AdditionalDisplayData), typeof(DefaultStat<float>))] public float AdditionalDisplayData;
    [Stat(nameof(CheckPassiveActivationDelay), typeof(DefaultStat<float>))] public float CheckPassiveActivationDelay;
    [Stat(nameof(AbilityLevel), typeof(DefaultStat<int>))] public int AbilityLevel;

    /// <summary>
    /// A field cannot implement an interface property, so this passes the public field on to code
    /// that knows only IConfig.
    /// </summary>
    string IConfig.Id => Id;
}
