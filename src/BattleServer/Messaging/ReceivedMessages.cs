namespace Quill.Messaging;

/// <summary>The ids of recent persistent messages from one sender, used to filter out duplicates.</summary>
sealed class ReceivedMessages
{
    // A message is repeated only until an acknowledgement gets through, and an honest sender takes minutes to send this many.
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
