/*
 * Checks the numbers of the blur kernel and the validation of shader variants, without an app.
 */
using Vantor.Drawing;
using Vantor.Drawing.Post;

namespace Vantor.Tests.Drawing;

public sealed class PostTests
{
    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 2)]
    [InlineData(4, 3)]
    [InlineData(5, 4)]
    [InlineData(12, 7)]
    public void A_blur_keeps_the_pictures_brightness_and_reads_pairs_of_texels_at_once(int radius, int reads)
    {
        // The centre takes one read and each further pair of texels one more: radius 5 needs 1 + 3
        // = 4, the last pair being half empty.
        var kernel = BlurKernel.GenerateKernel(radius);
        Assert.Equal(reads, kernel.Iterations);
        // Every weight but the centre's is used on both sides.
        Assert.Equal(1, 2 * kernel.Weights.Sum() - kernel.Weights[0], 1e-5f);
        Assert.Equal(kernel.Offsets.Order(), kernel.Offsets);
        Assert.InRange(kernel.Offsets[^1], radius - 1, radius);
    }

    [Fact]
    public void A_collection_with_an_unknown_shader_or_keyword_is_refused()
    {
        new ShaderVariantCollection { Variants = ["Post/Film LENS", "Solid UNDER_WATER"] }.OnLoaded();
        // The two spaces in the second text leave an empty keyword between them.
        foreach (string wrong in (string[])["Post/Film FOG", "Solid  SHADOWS"])
            Assert.Throws<PlainException>(new ShaderVariantCollection { Variants = [wrong] }.OnLoaded);
    }
}
