namespace Zeph.Weapons.Firing;

/// <summary>The random number of a shot, which is the same on every client.</summary>
static class ShotRoll
{
    /// <summary>From 0 up to, but not including, 1: the same for one id at one time of the room.</summary>
    public static float Of(in ServerTime time, uint gameId) =>
        Of(time.RoomTimestamp, gameId);

    /// <summary>For the results of a shot: clients notice a hit at different times, but agree on when the shot was fired.</summary>
    public static float Of(int timestamp, uint gameId) =>
        XorShiftRandom.FromIndex(unchecked((uint)Math.Abs((long)timestamp) + gameId)).NextFloat();
}
