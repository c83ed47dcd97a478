using Quill.Services;
using TamberLib.Progress.Battles;

namespace Zeph.Contexts.Difficulty;

/// <summary>The player's skill level, limited while there is a reason to give them easier battles.</summary>
public sealed class DifficultyCapService : ILoadableService
{
    [Dependency] readonly BattleHistoryModule _BattleHistoryModule = null!;
    [Dependency] readonly Container _Container = null!;

    readonly IDifficultyCap[] _Caps = [new StartExperienceCap(), new BuyShipCap(), new ShortPauseCap(), new LongPauseCap()];

    public void Load()
    {
        foreach (var cap in _Caps)
        {
            _Container.Inject(cap);
            cap.Init();
        }
    }

    /// <summary>The player's own, unless a developer has set it for this battle.</summary>
    public float GetActualSkillLevel()
    {
        // This service outlives the battles, and each of them has its own parameters.
        var battle = ContainerHolder.Container.Resolve<GameStartParameters>();
        return battle?.DebugParameters is { DebugMode: true, SkillLevel: (true, var forced) } ? forced : GetOwnSkillLevel();
    }

    /// <summary>From 0 to 1.</summary>
    public float GetOwnSkillLevel()
    {
        float skill = _BattleHistoryModule.SkillLevel;
        foreach (var cap in _Caps.Where(cap => cap.IsActive))
            skill = MathF.Min(skill, BattleHistoryModule.GetSkillLevelByBotDifficulty(cap.GetCapedBotDifficulty()));
        return Maths.Clamp01(skill);
    }
}
