using Quill.Protocol.Configs;

namespace Zeph.Online.Matchmaking;

/// <summary>What the bots may do at the difficulty of this match.</summary>
public sealed class GameDifficultyService
{
    const float EnableUseAbility = 0.45f, EnableLaunchPawn = 0.45f;

    [Dependency] readonly MatchDifficultyConfig _DifficultyConfig = null!;

    public float MatchDifficulty => _DifficultyConfig.MatchDifficulty;
    public bool AICanUseAbility => MatchDifficulty > EnableUseAbility;
    public bool AICanLaunchPawn => MatchDifficulty > EnableLaunchPawn;
}
