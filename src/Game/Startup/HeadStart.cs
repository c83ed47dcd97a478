using MessagePack;
using Quill.Serialization;
using TamberLib.State.Commands;
using TamberLib.Tables.Defs;
using Vantor.Drawing;
using Vantor.Entities;

namespace Zeph.Startup;

/// <summary>Prepares on other cores what the port will need, while this one opens the window and runs the start-up lists.</summary>
static class HeadStart
{
    public static void Begin()
    {
        NoiseTextures.Prepare();
        RunInBackground(() => _ = ItemCatalogue.Shipped);
        RunInBackground(() =>
        {
            FrameTable.Game.ReportUnlisted(EntityTypes.Shipped);
            EntityTypes.WarmUpComponents();
        });
        RunInBackground(() => _ = MessagePackFormat.Options);
        RunInBackground(WarmUpLoadingScreen);

        // The results are discarded. What takes time is setting up the reader and compiling the code, and that is kept.
        RunInBackground(() => CommandWarmUp.Run(Definitions.Load(ContentFiles.Shipped)));
        RunInBackground(() => _ = ContentFiles.Shipped.List("Config").Select(ContentFiles.Shipped.Read).ToList());
    }

    /// <summary>The port's detail and its ship are known only once the window is open and the preferences can be read.</summary>
    public static void BeginPort(App app)
    {
        int fitting = app.Graphics.Quality.Level;
        var gpu = app.Graphics.GpuKind;
        string? ship = app.Preferences.GetString(MenuSpawnService.ShownKey);
        RunInBackground(() =>
        {
            float density = Quality.Of(app.Options.Quality ?? StoredLevel(app.Data, gpu) ?? fitting).EffectDensity;
            LandLibrary.Keep(app.Content.Read<MapLayout>($"{MapLayout.Folder}/{PortScenes.Map}"), density).ForEach(RunInBackground);
        });
        RunInBackground(() => ItemModels.Prepare(ShipRoster.OrFirst(ship)));
    }

    static int? StoredLevel(DataFolder data, GpuKind gpu)
    {
        string file = data.PathOf("Settings");
        if (!File.Exists(file))
            return null;

        var settings = MessagePackSerializer.Deserialize<SettingsStateExample?>(File.ReadAllBytes(file), MessagePackFormat.Options);
        return settings?.GraphicsLevelOn(gpu);
    }

    /// <summary>The screen is discarded, but the templates, texts and fonts that it has loaded are kept.</summary>
    static void WarmUpLoadingScreen()
    {
        // Errors are logged again by the real screen, when the log has its listeners.
        using var unheard = Log.Capture();
        using var app = new App();
        app.Stage.Load(nameof(Scenes.Loading));
        app.Step();
        app.Interface.BuildQuads();
    }

    static void RunInBackground(Action work) => new Thread(() =>
    {
        try
        {
            work();
        }
        catch (Exception exception)
        {
            // The step that needs the result gets the same error, and tells the player.
            Log.Warning($"Could not be prepared ahead: {exception.Message}");
        }
    }) { IsBackground = true, Name = "Head start" }.Start();
}
