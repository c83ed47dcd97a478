namespace Vantor.Sound;

/// <summary>
/// For an owner who starts sounds by the hundred: those that it has let go, and that nobody else holds, play again as new ones.
/// </summary>
public sealed class SpentSounds
{
    readonly List<PlayingSound> _Sounds = [];

    /// <summary>Takes a sound that its owner will not touch again. It may still be playing to its end.</summary>
    public void Add(PlayingSound sound) => _Sounds.Add(sound);

    internal PlayingSound? Take(SoundInfo info)
    {
        int place = _Sounds.FindIndex(static sound => sound.IsSpent);
        if (place < 0)
            return null;

        var sound = _Sounds[place];
        _Sounds.RemoveAt(place);
        sound.Begin(info);
        return sound;
    }
}
