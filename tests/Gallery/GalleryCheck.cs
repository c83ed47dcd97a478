/*
 * Runs the exhibits of the catalogue one after another in a shared window, each in an App of its
 * own, and returns 0 as exit code if nothing failed, otherwise 1. Passes opens an exhibit, steps
 * it, saves its picture and judges it by the captured log. Run also fails scene classes that the
 * catalogue does not list.
 */
namespace Zeph.Gallery;

/// <summary>Opens every scene in a small window for some frames: it must log no warnings or errors and draw something.</summary>
static class GalleryCheck
{
    const int Frames = 20;

    public static int Run(string pictureFolder, int quality)
    {
        using var window = new Window("Gallery", 480, 270);
        int failed = Catalogue.All.Count(exhibit => !Passes(exhibit, window, pictureFolder, quality));
        // Computed before the unlisted classes raise the failures, since those were never run and
        // must not lower the passes.
        int passed = Catalogue.All.Count - failed;
        foreach (var type in GameTypes.Implementing<GalleryScene>().Except(Catalogue.All.Select(exhibit => exhibit.Class)))
        {
            Console.WriteLine($"FAILED {type.Name}: without the mark [GalleryScene] the gallery does not list it.");
            failed++;
        }

        Console.WriteLine($"{passed} passed, {failed} failed");
        return failed == 0 ? 0 : 1;
    }

    static bool Passes(Exhibit exhibit, Window window, string pictureFolder, int quality)
    {
        using var log = Log.Capture();
        using (var app = new App(new AppOptions { Window = window, Quality = quality }))
        {
            exhibit.Open(app);
            app.Step(Frames);
            var picture = app.StepToPicture();
            picture.Save(Path.Combine(pictureFolder, exhibit.Name + ".png"));
            // Goes into the captured log, so a blank picture fails the exhibit in the same way as
            // any other complaint.
            if (picture.IsBlank)
                Log.Error("The picture is blank.");
        }

        // Read after the app is disposed, so complaints during its shutdown count too.
        var complaints = log.Entries.FindAll(entry => entry.Level != LogLevel.Info);
        foreach (var entry in complaints)
            Console.WriteLine($"FAILED {exhibit.Name}: {entry}");
        return complaints.Count == 0;
    }
}
