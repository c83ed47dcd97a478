using MessagePack;

namespace Zeph.Settings;

/// <summary>The battle options; <c>Team</c> is the index of the option.</summary>
[MessagePackObject]
public readonly record struct DebugParametersSaveData(
    [property: Key(0)] bool DebugMode,
    [property: Key(1)] bool BotDifficultyEnable,
    [property: Key(2)] float BotDifficultyValue,
    [property: Key(3)] bool MaxRivalPlayerEnable,
    [property: Key(4)] float MaxRivalPlayerValue,
    [property: Key(5)] bool SkillLevelEnable,
    [property: Key(6)] float SkillLevelValue,
    [property: Key(7)] string? PreferredScene,
    [property: Key(8)] int Team,
    [property: Key(9)] bool DebugBots,
    [property: Key(10)] bool BotsOnly);
