namespace Vantor.Interface;

/// <summary>A ring that turns while something is awaited.</summary>
public sealed class Spinner : Ring
{
    const float DegreesPerSecond = 400;

    public Spinner() => (Fill, RoundEnds) = (0.7f, true);

    protected override void OnFrame() => From = Maths.Repeat(From + DegreesPerSecond * FrameSeconds, 360);
}
