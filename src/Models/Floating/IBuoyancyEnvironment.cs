using Vantor.Drawing.Outdoors;

namespace Zeph.Models.Floating;

/// <summary>The water on which things float.</summary>
public interface IBuoyancyEnvironment
{
    void SampleEnivironment(Vector3 position, out float height, out Vector3 normal);

    /// <summary>The height alone, which is all that most floating things need.</summary>
    float HeightAt(Vector3 position);
}

/// <summary>The waves that are drawn.</summary>
public sealed class SeaBuoyancyEnvironment : IBuoyancyEnvironment
{
    const float Reach = 0.4f;

    public void SampleEnivironment(Vector3 position, out float height, out Vector3 normal)
    {
        height = 0;
        normal = Vectors.Up;
        if (Sea.Current is not { } sea)
            return;
        height = sea.HeightAt(position);
        float east = sea.HeightAt(position + Vectors.Right * Reach) - height;
        float north = sea.HeightAt(position + Vectors.Forward * Reach) - height;
        normal = Vector3.Normalize(new Vector3(-east, Reach, -north));
    }

    public float HeightAt(Vector3 position) => Sea.Current?.HeightAt(position) ?? 0;
}
