using System.Globalization;
using Quill.Extensions;
using Vantor.Interface;

namespace Zeph.DebugTools;

/// <summary>Every stored setting, including those that no screen shows.</summary>
static class SettingsDebugPanel
{
    public static void Build(IElement page, ISettingsService settings)
    {
        foreach (var (field, mark) in StateOf(settings).MarkedFields<SettingAttribute>())
        {
            var row = page.Row(12);
            row.Label(mark.Name, TextStyle.Small).Grow();
            if (field.FieldType == typeof(bool))
                Checkbox(row, settings, mark.Name);
            else if (field.FieldType == typeof(int))
                InputField(row, settings, mark.Name);
            else
                row.Label($"type {field.FieldType.Name} not supported", TextStyle.Small, Palette.TextLow);
        }

        // The graphics settings take effect only now, just as on the settings screen, where they wait until it is closed.
        page.Button("Apply", settings.ApplySettings, height: 46).Navigable = false;
    }

    static void Checkbox(IElement row, ISettingsService settings, string name) =>
        row.Toggle(settings.GetValue<bool>(name).Value, on => settings.SetValue(name, on)).Navigable = false;

    /// <summary>Text that is not a number leaves the setting unchanged.</summary>
    static void InputField(IElement row, ISettingsService settings, string name)
    {
        var field = row.Field($"{settings.GetValue<int>(name).Value}").Sized(110, 46);
        field.IntegersOnly = true;
        field.EditingEnded += text =>
        {
            if (int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number))
                settings.SetValue(name, number);
            field.SetWithoutEvent($"{settings.GetValue<int>(name).Value}");
        };
    }

    /// <summary>The record behind a service that derives from <see cref="SettingsService{TState}"/>.</summary>
    static Type StateOf(ISettingsService settings)
    {
        var type = settings.GetType();
        while (type is { IsGenericType: false, BaseType: { } above })
            type = above;
        return type.GetGenericArguments()[0];
    }
}
