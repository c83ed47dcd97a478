using System.Threading.Tasks;

namespace Quill.Backend;

/// <summary>
/// Serves the requests of each device one after the other. Waiting is asynchronous, because a device that sends many requests at once would
/// otherwise block all server threads. Each device has its own queue, so that nobody waits for another player.
/// </summary>
sealed class Turns
{
    readonly Dictionary<string, Turn> _Taken = [];

    /// Dispose the result to end the turn.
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

        /// <summary>The number of requests, including the one being served.</summary>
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
