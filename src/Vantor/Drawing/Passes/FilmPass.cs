namespace Vantor.Drawing.Passes;

/// <summary>Turns the world's light into screen colours: bloom, blur, the film curve with its grade, and smoothed edges.</summary>
sealed class FilmPass
{
    const int BrightPass = 0, HalvePass = 1, SpreadPass = 2, AddPass = 3;
    const int BloomSteps = 5, BlurSteps = 3;

    /// <summary>Bloom and blur start from this many rows, so that they are equally wide in every picture.</summary>
    const int BlurRows = 540;

    Material Blur => field ??= new Material("Post/Blur");
    Material Film => field ??= new Material("Post/Film");
    Material Edges => field ??= new Material("Post/Edges");

    public void Develop(CommandList commands, CameraView view)
    {
        var (post, light) = (view.Post, view.Scene.Texture);
        bool blooms = view.Quality.Bloom && post.Bloom > 0, blurs = post.Blur > 0;
        Film.SetKeyword("BLOOM", blooms);
        Film.SetKeyword("BLUR", blurs);
        Film.SetKeyword("LENS", post.LensDistortion != 0 || post.ColorFringe != 0 || post.Wobble != 0);
        Film.Set("_BloomLight", blooms ? Chain(commands, view, "Bloom", BloomSteps, BrightPass, AddPass) : null);
        Film.Set("_BlurredLight", blurs ? Chain(commands, view, "Blur", BlurSteps, HalvePass, SpreadPass) : null);
        Film.Set("_Gain", post.Gain * post.Exposure);
        Film.Set("_Lift", post.Lift);
        Film.Set("_Grade", new Vector4(post.Saturation, post.Contrast, post.Bloom, post.Blur));
        Film.Set("_Vignette", new Vector4(post.VignetteColor, post.Vignette));
        Film.Set("_LensEffects", new Vector3(post.LensDistortion, post.ColorFringe, post.Wobble));

        view.Target = view.Targets.Get("Developed", view.Width, view.Height, TextureFormat.Rgba8);
        commands.Blit(light, view.Target, Film);
    }

    public void Show(CommandList commands, CameraView view)
    {
        var picture = view.Target!;
        view.Target = view.Camera.Target;
        commands.SetTarget(view.Target);

        // A small picture is smoothed at its own size, which costs far less than at the window's.
        if (picture.Height >= commands.Height)
            commands.Blit(picture.Texture, view.Target, Edges);
        else
        {
            var smoothed = view.Targets.Get("Smoothed", view.Width, view.Height, TextureFormat.Rgba8);
            commands.Blit(picture.Texture, smoothed, Edges);
            commands.Copy(smoothed, view.Target);
        }
    }

    /// <summary>Halves the picture several times and works back up.</summary>
    Texture Chain(CommandList commands, CameraView view, string name, int steps, int firstPass, int upPass)
    {
        int rows = Math.Min(BlurRows, view.Height / 2), columns = rows * view.Width / view.Height;
        for (int i = 0; i < steps; i++)
            commands.Blit(i == 0 ? view.Scene.Texture : Step(i - 1).Texture, Step(i), Blur, i == 0 ? firstPass : HalvePass);
        for (int i = steps - 1; i > 0; i--)
            commands.Blit(Step(i).Texture, Step(i - 1), Blur, upPass);
        return Step(0).Texture;

        RenderTarget Step(int i) => view.Targets.Get(name, columns >> i, rows >> i, TextureFormat.RgbaHalf, index: i);
    }
}
