/*
 * Merges two sources for each pawn: its own DetonatedSectorData and the confirmed list of
 * AmmoDetonationService. The first loop drops what is neither recent nor confirmed, and the second
 * adds what is confirmed but missing.
 */
using Zeph.Net.Shooting;

namespace Zeph.Lifecycle.Health;

/// <summary>Keeps each pawn's detonated sectors in step with the room: a predicted one waits a while to be confirmed.</summary>
public sealed class AmmoDetonationSystem : EntitySystem
{
    const int PatienceMilliseconds = 3000;

    [Dependency] readonly AmmoDetonationService _AmmoDetonationService = null!;

    readonly HashSet<int> _Kept = [];

    protected override void OnUpdate()
    {
        int now = World.Singleton<ServerTime>().ServerTimestamp;
        foreach (var pawn in World.Each<GameEntityId, DetonatedSectorData>())
        {
            var confirmed = _AmmoDetonationService.GetDetonatedSectors(World.Get<GameEntityId>(pawn).Id);
            var sectors = World.Buffer<DetonatedSectorData>(pawn);
            _Kept.Clear();
            // Runs backwards, so that RemoveAt shifts only entries that have been checked already.
            for (int index = sectors.Count - 1; index >= 0; index--)
            {
                var sector = sectors[index];
                int age = Maths.TicksBetween(sector.DetonatedTimestamp, now);
                // The window is open to both sides, since a timestamp may lie ahead of now. An
                // unconfirmed sector 2500 ms old stays, one 3500 ms old goes.
                if (age is >= -PatienceMilliseconds and <= PatienceMilliseconds || confirmed.Contains(sector.Id))
                    _Kept.Add(sector.Id);
                else
                    sectors.RemoveAt(index);
            }

            for (int index = 0; index < confirmed.Count; index++)
                if (!_Kept.Contains(confirmed[index]))
                    sectors.Add(new DetonatedSectorData { Id = confirmed[index] });
        }
    }
}
