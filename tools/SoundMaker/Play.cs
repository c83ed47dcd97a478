namespace Zeph.SoundMaker;

/// <summary>How a group of players plays a note. Times are in seconds.</summary>
/// <param name="Detune">How far apart they are tuned, in cents.</param>
/// <param name="Vibrato">In cents, to either side.</param>
/// <param name="Pan">Where they sit, from 0 on the left to 1.</param>
/// <param name="Width">How much of the stage they take up.</param>
/// <param name="Send">How much of their sound goes into the hall's reverberation.</param>
public sealed record Play(
    int Players, double Detune, double Vibrato, double Attack, double Release, double Pan, double Width, double Send)
{
    /// <summary>The time in which a plucked or struck note fades; 0 for a held one.</summary>
    public double Fall { get; init; }

    /// <summary>How much breath or bow is heard.</summary>
    public double Air { get; init; }

    /// <summary>How many semitones too low a note begins.</summary>
    public double Scoop { get; init; }

    /// <summary>How steeply a note grows over its whole length; 0 for not at all.</summary>
    public double Swell { get; init; }
}
