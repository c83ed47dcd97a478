namespace Zeph.Gallery;

/// <summary>Opens every scene for some frames, small and at the low level: it must log no error and draw something.</summary>
static class GalleryCheck
{
    const int Frames = 20;

    public static int Run(string pictureFolder)
    {
        using var window = new Window("Gallery", 480, 270);
        int failed = Catalogue.All.Count(exhibit => !Passes(exhibit, window, pictureFolder));
        Console.WriteLine($"{Catalogue.All.Count - failed} passed, {failed} failed");
        return failed == 0 ? 0 : 1;
    }

    static bool Passes(Exhibit exhibit, Window window, string pictureFolder)
    {
        using var log = Log.Capture();
        using (var app = new App(new AppOptions { Window = window, Quality = 0 }))
        {
            exhibit.Open(app);
            app.Step(Frames);
            var picture = app.StepToPicture();
            picture.Save(Path.Combine(pictureFolder, exhibit.Name + ".png"));
            if (picture.IsBlank)
                Log.Error("The picture is blank.");
        }

        foreach (var entry in log.Entries.Where(entry => entry.Level == LogLevel.Error))
            Console.WriteLine($"FAILED {exhibit.Name}: {entry}");
        return log.Errors.Count == 0;
    }
}
