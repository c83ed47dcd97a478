namespace Quill.Messaging;

/// <summary>The persistent ids that came from one sender lately: the filter against duplicates.</summary>
sealed class ReceivedMessages
{
    // A message is repeated only until an acknowledgement gets through, and this many take an honest sender minutes.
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
