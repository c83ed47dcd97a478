namespace Quill.Messaging;

/// <summary>The ids of recent persistent messages from one sender, used to filter out duplicates.</summary>
sealed class ReceivedMessages
{
    /// <summary>
    /// The number of ids that are kept. An honest sender takes minutes to send so many messages, and repeats each only until an
    /// acknowledgement gets through.
    /// </summary>
    const int Remembered = 8192;

    readonly HashSet<int> _Ids = [];
    readonly Queue<int> _Order = [];

    public int HighestId { get; private set; }

    /// <summary>False for a duplicate.</summary>
    public bool Add(int id)
    {
        HighestId = Math.Max(HighestId, id);
        if (!_Ids.Add(id))
            return false;

        if (_Order.Count == Remembered)
            _Ids.Remove(_Order.Dequeue());
        _Order.Enqueue(id);
        return true;
    }
}
