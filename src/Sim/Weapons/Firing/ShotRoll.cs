namespace Zeph.Weapons.Firing;

/// <summary>The die of a shot, which falls alike on every client.</summary>
static class ShotRoll
{
    /// <summary>From 0 up to, but never, 1: the same for one id at one time of the room.</summary>
    public static float Of(in ServerTime time, uint gameId) =>
        Of(time.RoomTimestamp, gameId);

    /// <summary>For what comes of a shot: clients notice a hit at different times, but know alike when it was fired.</summary>
    public static float Of(int timestamp, uint gameId) =>
        XorShiftRandom.FromIndex(unchecked((uint)Math.Abs((long)timestamp) + gameId)).NextFloat();
}
