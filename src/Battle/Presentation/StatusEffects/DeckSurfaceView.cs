namespace Zeph.Presentation.StatusEffects;

/// <summary>The rectangle of a ship's deck, in metres, on which effects are placed. Its sectors count from 1 at the bow.</summary>
public sealed class DeckSurfaceView : ViewPart
{
    public float Width { get; init; } = 2;
    public float Length { get; init; } = 10;

    public Vector3 GetEffectPosition(int sectorCount, int sectorIndex) =>
        Transform.Position + Transform.Forward * (Length / 2 - Length / sectorCount * (sectorIndex - 0.5f));

    public Vector3 GetEffectScale(int sectorCount) => new(Width, 1, Length / sectorCount);
}
