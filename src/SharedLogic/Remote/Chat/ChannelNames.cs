/*
 * Builds the names of regional chat channels and recognises valid channel names, regional or
 * fixed.
 */
using System.Text.RegularExpressions;

namespace TamberLib.Remote.Chat;

public static partial class ChannelNames
{
    public const string MainChannel = "channel_main";
    public const string ReportChannel = "channel_report";
    public const string PlayerRewardChannel = "channel_player_reward";

    const string RegionChannelPrefix = "channel_region_";

    public static string GetRegionName(string locale) => RegionChannelPrefix + locale.ToLowerInvariant();

    public static bool IsRegionChannelName(string channel) => Regional().IsMatch(channel);

    public static bool IsKnown(string? channel) =>
        channel is MainChannel or ReportChannel or PlayerRewardChannel || (channel is not null && IsRegionChannelName(channel));

    /// <summary>
    /// Matches "channel_region_en" or "channel_region_pt-br", lower case only. Unlike $, \z also
    /// rejects a line break at the end.
    /// </summary>
    [GeneratedRegex($@"\A{RegionChannelPrefix}[a-z]{{2}}([_-][a-z]{{2,4}})?\z")]
    private static partial Regex Regional();
}
