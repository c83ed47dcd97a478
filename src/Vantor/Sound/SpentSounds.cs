namespace Vantor.Sound;

/// <summary>
/// For an owner who starts sounds by the hundred: those that it has let go, and that nobody else holds, play again as new ones.
/// </summary>
public sealed class SpentSounds
{
    readonly Queue<PlayingSound> _Sounds = new();

    /// <summary>Takes a sound that its owner will not touch again. It may still be playing to its end.</summary>
    public void Add(PlayingSound sound) => _Sounds.Enqueue(sound);

    internal PlayingSound? Take(SoundInfo info)
    {
        if (!_Sounds.TryPeek(out var first) || !first.IsSpent)
            return null;

        _Sounds.Dequeue().Begin(info);
        return first;
    }
}
