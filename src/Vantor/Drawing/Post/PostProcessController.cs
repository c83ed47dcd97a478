namespace Vantor.Drawing.Post;

/// <summary>Finishes a camera's picture: bloom, blur, the film with its grade, and smoothed edges.</summary>
sealed class PostProcessController
{
    readonly BrixBloomModule _Bloom = new();
    readonly BlurModule _Blur = new();
    readonly ColorCorrectionModule _ColorCorrection = new();

    Material Edges => field ??= new Material("Post/Edges");

    public void Develop(CommandList commands, CameraView view)
    {
        var post = view.Post;
        var light = view.Scene.Texture;
        var bloom = view.Quality.Bloom && post.Bloom > 0 ? _Bloom.ProcessImage(commands, view.Targets, light) : null;
        _Blur.Intensity = view.Quality.Blur ? post.Blur : 0;
        light = _Blur.ProcessImage(commands, view.Targets, light);

        view.Target = view.Targets.Get("Developed", view.Width, view.Height, TextureFormat.Rgba8);
        _ColorCorrection.ProcessImage(commands, view.Target, light, bloom, post);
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
}
