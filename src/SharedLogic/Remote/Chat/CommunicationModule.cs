using TamberLib.State.Commands;
using TamberLib.Tables;

namespace TamberLib.Remote.Chat;

/// <summary>All times are UTC ticks.</summary>
[MessagePackObject]
public sealed class CommunicationModuleState
{
    [Key(0)] public List<ChatReport> ChatReports = [];
    [Key(1)] public List<ChatChannelBan> ChannelBanFromUserReports = [];
    [Key(2)] public long ModeratorExpireTicks;
}

/// <summary>A player's complaint about this player, which counts until it expires.</summary>
[MessagePackObject]
public sealed class ChatReport
{
    [Key(0)] public string? Channel;
    [Key(1)] public long TimeOfEnd;
    [Key(2)] public Guid Sender;
}

[MessagePackObject]
public sealed class ChatChannelBan
{
    [Key(0)] public string? Channel;
    [Key(1)] public long TimeOfEnd;
}

/// <summary>Mutes the player in a chat channel when enough others have complained, and knows whether they are a moderator.</summary>
public sealed class CommunicationModule(ISharedLogic logic) : SharedLogicModule<CommunicationModuleState>(logic)
{
    public const string BanReportCountKey = "BanReportCount";
    public const string ReportLifeTimeSecKey = "ReportLifeTimeSec";
    public const string MuteChannelTimeSecKey = "MuteChannelTimeSec";

    public readonly OrderedScheduledAction<long> OnModeratorTicksUpdated = new(logic);
    public readonly ScheduledAction<string> OnChannelBaned = new(logic);

    [Dependency] readonly ConfigModule _ConfigModule = null!;

    public int BanReportCount => Math.Max(1, _ConfigModule.GetValue<int>(BanReportCountKey));
    public int ReportLifeTimeSec => Math.Max(0, _ConfigModule.GetValue<int>(ReportLifeTimeSecKey));
    public int MuteChannelTimeSec => Math.Max(0, _ConfigModule.GetValue<int>(MuteChannelTimeSecKey));
    public long ModeratorExpireTicks => State.ModeratorExpireTicks;

    public bool GetActualModeratorState(DateTime now) => now.Ticks < ModeratorExpireTicks;

    /// <summary>In ticks.</summary>
    public long GetBanChatFromUserReportsTimeLeft(string channel, DateTime now) =>
        State.ChannelBanFromUserReports.Find(ban => ban.Channel == channel) is { } ban ? Math.Max(0, ban.TimeOfEnd - now.Ticks) : 0;

    /// <summary>Replaces the remaining time, even if that was longer.</summary>
    public void GrantModeratorForDays(TimeSpan span)
    {
        State.ModeratorExpireTicks = (CommandTimestamp + span).Ticks;
        OnModeratorTicksUpdated.Schedule(ModeratorExpireTicks);
    }

    /// <summary>Files a complaint about this player.</summary>
    /// <param name="moderator">Mutes the player at once; the caller has checked that the sender is one.</param>
    [SharedCommand]
    public void SendChatReport(string channel, Guid sender, bool moderator)
    {
        var now = CommandTimestamp;
        if (GetBanChatFromUserReportsTimeLeft(channel, now) > 0)
            return;

        var reports = State.ChatReports;
        reports.RemoveAll(report => report.TimeOfEnd < now.Ticks);
        State.ChannelBanFromUserReports.RemoveAll(ban => ban.TimeOfEnd < now.Ticks);
        if (reports.Exists(report => report.Channel == channel && report.Sender == sender))
            return;

        reports.Add(new ChatReport { Channel = channel, Sender = sender, TimeOfEnd = now.AddSeconds(ReportLifeTimeSec).Ticks });
        if (!moderator && reports.Count(report => report.Channel == channel) < BanReportCount)
            return;

        State.ChannelBanFromUserReports.Add(new ChatChannelBan { Channel = channel, TimeOfEnd = now.AddSeconds(MuteChannelTimeSec).Ticks });
        OnChannelBaned.Schedule(channel);
    }
}
