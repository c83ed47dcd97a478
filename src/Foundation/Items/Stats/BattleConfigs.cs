using Quill.Configs;
using Quill.Protocol;
using Quill.Stats;

namespace Zeph.Items.Stats;

/// <summary>How a bot handles a pawn.</summary>
public sealed class BotConfig : IConfig
{
    public string Id = "";
    [Stat(nameof(BotType), typeof(DefaultStat<BotType>))] public BotType BotType;

    string IConfig.Id => Id;
}

/// <summary>A ship that bots may sail.</summary>
public sealed class AvailableBotShipsConfig : IConfig
{
    public string Id = "";

    string IConfig.Id => Id;
}

/// <summary>The ranks at which a map is played. A forced map is always kept on the device, as all maps are now.</summary>
[ContentKind]
public sealed class BattleMapConfig : IConfig
{
    public string MapId = "";
    public int MinRank;
    public int MaxRank = int.MaxValue;
    public bool Force;

    string IConfig.Id => MapId;
}

/// <summary>A weather that some map offers.</summary>
public sealed class BattleEnvironmentConfig : IConfig
{
    public string Id = "";

    string IConfig.Id => Id;
}

/// <summary>A voice line, with its number of takes and the group that shares a pause between lines.</summary>
[ContentKind]
public sealed class VoiceConfig : IConfig
{
    public string VoiceId = "";
    public int MaxOrder;
    public string Group = "";
    public float GroupsCooldown;

    /// <summary>The player must hear the line whatever else is happening.</summary>
    public bool IsWarning;

    /// <summary>The line is said before all that are waiting, however many there are.</summary>
    public bool GoesFirst;

    string IConfig.Id => VoiceId;
}
