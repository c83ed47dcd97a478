using System.Threading.Tasks;

namespace Quill.Backend;

/// <summary>
/// Serves the requests of each device one after the other. They are awaited, since whoever sends much at once would otherwise block every
/// thread that answers, and each device has a queue of its own, so that nobody waits for another player.
/// </summary>
sealed class Turns
{
    readonly Dictionary<string, Turn> _Taken = [];

    /// <returns>What ends the turn when it is disposed.</returns>
    public async Task<IDisposable> Await(string device)
    {
        Turn? turn;
        lock (_Taken)
        {
            if (!_Taken.TryGetValue(device, out turn))
                _Taken.Add(device, turn = new Turn(this, device));
            turn.Requests++;
        }

        await turn.Free.WaitAsync();
        return turn;
    }

    sealed class Turn(Turns turns, string device) : IDisposable
    {
        public SemaphoreSlim Free { get; } = new(1);

        /// <summary>The one that is served and those that wait.</summary>
        public int Requests { get; set; }

        public void Dispose()
        {
            lock (turns._Taken)
            {
                if (--Requests == 0)
                    turns._Taken.Remove(device);
            }

            Free.Release();
        }
    }
}
