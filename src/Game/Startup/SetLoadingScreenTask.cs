/*
 * Reads the holiday event stored as JSON in the preferences and, if it is active at the clock's
 * current time, puts the picture from its resources on the loading screen view. When the record,
 * the resources, the texture or the view is missing, the task ends quietly and leaves the screen
 * as it is.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using TamberLib.Progress.HolidayEvents;
using Vantor.Drawing;

namespace Zeph.Startup;

/// <summary>Shows the loading screen with the picture of the holiday event known from the last run, as long as the event lasts.</summary>
public sealed class SetLoadingScreenTask : AutoCompletedTask
{
    public const string EventKey = HolidayEventResourcesService.EVENT_RESOURCES_DATA_KEY;

    protected override void AutoCompletedRun()
    {
        var app = App.Current;
        if (StoredEvent(app.Preferences) is not { } holiday || !holiday.IsActiveAt(app.Clock.UtcNow))
            return;
        if (Resources.Load<HolidayEventResources>($"HolidayEvents/{holiday.Type}")?.LoadingScreen is { } path
            && Resources.Load<Texture>(path) is { } picture)
        {
            app.Stage.Find<LoadingScreenView>()?.SetLoadingScreen(picture);
        }
    }

    static HolidayEventDef? StoredEvent(Preferences preferences)
    {
        if (preferences.GetString(EventKey) is not { Length: > 0 } json)
            return null;
        try
        {
            // The serializer skips public fields unless told otherwise, and without the converter
            // it would reject enum values written as names.
            var options = new JsonSerializerOptions { IncludeFields = true, Converters = { new JsonStringEnumConverter() } };
            return JsonSerializer.Deserialize<HolidayEventDef>(json, options);
        }
        catch (JsonException exception)
        {
            Log.Warning($"The preference {EventKey} is broken and has been dropped: {exception.Message}");
            // If the broken text stayed, the next run would fail on it and log the warning again.
            preferences.Delete(EventKey);
            return null;
        }
    }
}
