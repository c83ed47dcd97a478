using System.Reflection;

namespace Quill.Room.Configuration;

/// <summary>A service that wants one part of the scene's settings.</summary>
public interface ISceneSettingsReceiver<in T>
{
    T SceneSettings { set; }
}

/// <summary>Hands each field of the scene's settings to the service that receives its type. Only the first settings count.</summary>
public sealed class SceneConfigsConfigurationService<T> : IService where T : class
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly Container _Container = null!;

    bool _SettingsReceived;

    public void Initialize() { }

    public void ReceiveSettings(T settings)
    {
        if (_SettingsReceived)
            return;

        foreach (var field in typeof(T).GetFields(BindingFlags.Public | BindingFlags.Instance))
        {
            var receiverType = typeof(ISceneSettingsReceiver<>).MakeGenericType(field.FieldType);
            object receiver = _Container.Resolve(receiverType)
                ?? throw new InvalidOperationException($"No service receives the scene setting {field.Name}.");
            receiverType.GetProperty(nameof(ISceneSettingsReceiver<>.SceneSettings))!.SetValue(receiver, field.GetValue(settings));
        }

        _SettingsReceived = true;
        _SignalBus.FireSignal(new SceneConfigsReceivedSignal());
    }
}
