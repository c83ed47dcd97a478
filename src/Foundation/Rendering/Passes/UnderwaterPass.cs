using Vantor.Drawing;
using Vantor.Drawing.Outdoors;

namespace Zeph.Rendering.Passes;

/// <summary>
/// Lets the sea rise over the lens as the camera goes through the surface, and makes everything seen through water swim. The line that it
/// draws follows the waves, measured in a few places along the near plane.
/// </summary>
public sealed class UnderwaterPass
{
    const int SampleCount = 5;

    /// <summary>Metres above the water beyond which no wave reaches the lens.</summary>
    const float HeightOffset = 0.65f;

    readonly float[] _SampleResult = new float[SampleCount];

    public DrawPass Pass => new("Under water", PassEvent.PostProcessing, Draw);

    Material Water => field ??= new Material("Outdoors/Underwater");

    /// <summary>
    /// How high the water stands in front of the camera, from left to right: -1 is the lower edge of the picture, 1 the upper one.
    /// </summary>
    public static void SampleOcean(Camera camera, Func<Vector3, float> heightOfSea, Span<float> result)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        camera.GetNearCorners(corners);
        var (left, right) = ((corners[0] + corners[1]) / 2, (corners[2] + corners[3]) / 2);
        float halfHeight = Vector3.Distance(corners[0], corners[1]) / 2;
        for (int i = 0; i < result.Length; i++)
        {
            var point = Vector3.Lerp(left, right, (float)i / result.Length);
            result[i] = (heightOfSea(point) - point.Y) / halfHeight;
        }
    }

    void Draw(CommandList commands, CameraView view)
    {
        if (!view.Camera.PostProcessing || Sea.Current is not { } sea || !CheckCameraUnderWater(view, sea))
            return;
        SampleOcean(view.Camera, sea.HeightAt, _SampleResult);
        if (_SampleResult.Max() < -1)
            return;
        Water.Set("_WaterSampleDepth", _SampleResult);
        Water.Set("_WaterSampleCount", SampleCount);
        view.Filter(commands, Water);
    }

    static bool CheckCameraUnderWater(CameraView view, Sea sea) => view.Position.Y < sea.HeightAt(view.Position) + HeightOffset;
}
