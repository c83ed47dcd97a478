/*
 * Builds the names of regional channels from locales and tells known channel names from others.
 */
using System.Text.RegularExpressions;

namespace TamberLib.Chat;

/// <summary>The names of the chat's channels.</summary>
public static partial class ChatChannels
{
    public const string Main = "channel_main";
    public const string Report = "channel_report";
    public const string PlayerReward = "channel_player_reward";

    const string RegionPrefix = "channel_region_";

    /// <summary>
    /// Lower case is needed because the pattern below accepts nothing else: 'pt-BR' ends in
    /// 'pt-br'.
    /// </summary>
    public static string OfLocale(string locale) => RegionPrefix + locale.ToLowerInvariant();

    public static bool IsRegional(string channel) => Regional().IsMatch(channel);

    public static bool IsKnown(string? channel) =>
        channel is Main or Report or PlayerReward || (channel is not null && IsRegional(channel));

    /// <summary>
    /// \z allows no line break at the end, as $ would.
    /// </summary>
    [GeneratedRegex($@"\A{RegionPrefix}[a-z]{{2}}([_-][a-z]{{2,4}})?\z")]
    private static partial Regex Regional();
}
