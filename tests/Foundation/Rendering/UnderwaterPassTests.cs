using Vantor.Drawing;
using Zeph.Rendering.Passes;

namespace Zeph.Tests.Rendering;

public sealed class UnderwaterPassTests
{
    [Fact]
    public void The_water_on_the_lens_follows_the_waves_in_front_of_it()
    {
        using var app = new App();
        var camera = new SceneObject("Camera").Add(new Camera { FieldOfView = 60 });
        float halfHeight = camera.Near * MathF.Tan(MathF.PI / 6);
        var heights = new float[5];

        UnderwaterPass.SampleOcean(camera, _ => 0, heights);
        Assert.All(heights, height => Assert.Equal(0, height, 1e-4f));

        UnderwaterPass.SampleOcean(camera, point => point.X > 0 ? halfHeight : -2 * halfHeight, heights);
        Assert.Equal([-2, -2, -2, 1, 1], heights.Select(height => MathF.Round(height)));
    }
}
