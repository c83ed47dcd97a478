/*
 * Counts one player's packets, messages, bytes and filter findings, and turns any excess into a
 * single ban that IsBanned checks against the caller's time. TryCountPacket opens the one-minute
 * window in which CountMessage counts too, so it has to run first for each packet. Callers must
 * take all times from one clock, because they are compared with stored ones.
 */
using TamberLib.Remote.Chat;

namespace Quill.Chat;

/// <summary>How much one player has sent recently, and the resulting ban.</summary>
sealed class ChatConduct
{
    /// <summary>Packets of any kind: several times what the busiest game needs.</summary>
    const int PacketsPerMinute = 600;

    static readonly TimeSpan _Minute = TimeSpan.FromMinutes(1);

    /// <summary>Doubled at each further level.</summary>
    static readonly TimeSpan _FirstFloodBan = TimeSpan.FromSeconds(15);
    static readonly TimeSpan _FilterBan = TimeSpan.FromMinutes(5);
    static readonly TimeSpan _ForgivenAfter = TimeSpan.FromMinutes(30);

    DateTime _MinuteBegan, _LastFinding;
    int _Packets, _Messages, _Bytes, _Findings, _FloodLevel, _MessagesInBan;

    public BanReason Reason { get; private set; }
    public DateTime BannedUntil { get; private set; }

    public bool IsBanned(DateTime now) => now < BannedUntil;

    /// <summary>A ban never shortens another.</summary>
    public void Ban(BanReason reason, DateTime until)
    {
        if (until <= BannedUntil)
            return;
        Reason = reason;
        BannedUntil = until;
    }

    public bool TryCountPacket(DateTime now)
    {
        if (now - _MinuteBegan >= _Minute)
        {
            _MinuteBegan = now;
            _Packets = _Messages = _Bytes = 0;
        }

        _Packets++;
        return _Packets <= PacketsPerMinute;
    }

    public void CountMessage(int bytes, DateTime now)
    {
        if (IsBanned(now))
        {
            // Writing on during a flood ban can raise it; messages during another ban count for
            // nothing.
            if (Reason != BanReason.Flood)
                return;
            _MessagesInBan++;
            if (_MessagesInBan >= Consts.FloodInBanMessageCountLevelUp)
                BanForFlooding(now);
            return;
        }

        _Messages++;
        _Bytes += bytes;
        if (_Messages > Consts.FloodMessagesPerMinute || _Bytes > Consts.FloodDataPerMinute)
            BanForFlooding(now);
    }

    public void CountFinding(BanReason reason, DateTime now)
    {
        // A finding more than 30 minutes after the previous one starts again at 1.
        _Findings = now - _LastFinding > _ForgivenAfter ? 1 : _Findings + 1;
        _LastFinding = now;
        if (_Findings < Consts.BadMessageLimit)
            return;
        _Findings = 0;
        Ban(reason, now + _FilterBan);
    }

    void BanForFlooding(DateTime now)
    {
        // A flood during a ban, or within 30 minutes of its end, goes up a level: 15, 30, then 60
        // seconds, as far as FloodMaxLevel allows. After a longer quiet the level is 1 again.
        _FloodLevel = now - BannedUntil > _ForgivenAfter ? 1 : Math.Min(_FloodLevel + 1, Consts.FloodMaxLevel);
        _Messages = _Bytes = _MessagesInBan = 0;
        Ban(BanReason.Flood, now + _FirstFloodBan * Math.Pow(2, _FloodLevel - 1));
    }
}
