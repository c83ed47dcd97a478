using Vantor.Drawing;
using Vantor.Entities;
using Zeph.Items;
using Zeph.Models;

namespace Zeph.Startup;

/// <summary>Has other cores make what the port will need while this one opens the window and walks through the lists.</summary>
static class HeadStart
{
    public static void Begin()
    {
        NoiseTextures.Prepare();
        Beside(() => LandLibrary.Keep(ContentFiles.Shipped.Read<MapLayout>($"{MapLayout.Folder}/{PortScenes.Map}")).ForEach(Beside));
        Beside(() => _ = ItemCatalogue.Shipped);
        Beside(() => _ = (FrameTable.Game, EntityTypes.Shipped));
    }

    /// <summary>Which ship will be on show is known only once the preferences can be read.</summary>
    public static void BeginShip(Preferences preferences)
    {
        string? id = preferences.GetString(PortShip.ShownKey);
        Beside(() => ModelLibrary.Of(PortShip.OrFirst(id).Model));
    }

    static void Beside(Action work) => new Thread(() =>
    {
        try
        {
            work();
        }
        catch (Exception exception)
        {
            // The step that needs the result meets the same fault, and tells the player.
            Log.Warning($"Could not be prepared ahead: {exception.Message}");
        }
    }) { IsBackground = true, Name = "Head start" }.Start();
}
