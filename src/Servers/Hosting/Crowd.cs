namespace Quill.Hosting;

/// <summary>
/// Those who hold something of which there is little. One more sends the oldest away: whoever stalls keeps nobody out, and whoever is quick
/// is gone before their turn comes. Any thread may call it.
/// </summary>
sealed class Crowd(int most)
{
    readonly List<CancellationTokenSource> _Members = [];

    /// <param name="member">What ends them. Coming twice counts once.</param>
    public void Enter(CancellationTokenSource member)
    {
        lock (_Members)
        {
            if (_Members.Contains(member))
                return;
            _Members.Add(member);
            if (_Members.Count <= most)
                return;

            // It runs elsewhere, since it ends in a call of the method below.
            _ = _Members[0].CancelAsync();
            _Members.RemoveAt(0);
        }
    }

    public void Leave(CancellationTokenSource member)
    {
        lock (_Members)
            _Members.Remove(member);
    }
}
