using System.Threading.Tasks;

namespace Quill.Backend;

/// <summary>
/// One lock for each key. Waiting is asynchronous, because a device that sends many requests at once would otherwise block all server
/// threads, and nobody waits for another player.
/// </summary>
sealed class KeyedLock
{
    readonly Dictionary<string, Entry> _Entries = [];

    /// <summary>Waits until all earlier holders have left. Dispose the result to leave.</summary>
    public async Task<IDisposable> EnterAsync(string key)
    {
        Entry? entry;
        lock (_Entries)
        {
            if (!_Entries.TryGetValue(key, out entry))
            {
                entry = new Entry(this, key);
                _Entries.Add(key, entry);
            }

            entry.Users++;
        }

        await entry.Free.WaitAsync();
        return entry;
    }

    sealed class Entry(KeyedLock owner, string key) : IDisposable
    {
        public SemaphoreSlim Free { get; } = new(1);

        /// <summary>The holder and all who wait.</summary>
        public int Users { get; set; }

        public void Dispose()
        {
            lock (owner._Entries)
            {
                if (--Users == 0)
                    owner._Entries.Remove(key);
            }

            Free.Release();
        }
    }
}
