/*
 * Turns one platform's set of settings into container registrations: the asset at the path chooses
 * the set, and reflection walks the set's public fields, so another field there means another
 * registered object.
 */
using Quill.Tasks;

namespace Quill.Hosting;

/// <summary>Chooses the connection settings for this platform and registers each of them under its own class.</summary>
public sealed class InitializePlatformConfigurationTask(string resourcePath) : AutoCompletedTask
{
    [Dependency] readonly Container _Container = null!;

    static RuntimePlatform Platform
    {
        get
        {
            if (OperatingSystem.IsWindows())
                return RuntimePlatform.Windows;
            if (OperatingSystem.IsMacOS())
                return RuntimePlatform.MacOS;
            return RuntimePlatform.Linux;
        }
    }

    protected override void AutoCompletedRun()
    {
        object set = Resources.Require<PlatformConfigurationContainer>(resourcePath).Choose(Platform);
        foreach (var field in set.GetType().GetFields())
        {
            object settings = field.GetValue(set) ?? throw new PlainException($"{resourcePath}: {field.Name} is empty.");
            // The key is the field's declared type. Each object is injected before the later
            // fields are registered.
            _Container.RegisterInstance(settings, field.FieldType).Inject(settings);
        }
    }
}
