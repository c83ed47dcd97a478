/*
 * Turns a stored state into live settings and back. Load reads and corrects the state, then builds
 * one setting object for each marked field; from then on these objects hold the values, and the
 * state is dropped. Save copies them into a new state and stores it. Load must run first and only
 * once: before it, lookups by name throw, and a second run would add the same names again.
 */
using System.Reflection;
using Quill.Services;
using VantorDI;

namespace Quill.Settings;

/// <summary>Exposes the marked fields of one stored MessagePack record as reactive settings.</summary>
public abstract class SettingsService<TState> : ISettingsService, ILoadableService, IUnloadableService where TState : class, new()
{
    static readonly (FieldInfo Field, SettingAttribute Mark)[] _Descriptors = typeof(TState).MarkedFields<SettingAttribute>();

    [Dependency] readonly IStorage _Storage = null!;

    readonly OrderedDictionary<string, object> _Settings = [];

    protected virtual string StateName => "Settings";

    protected virtual bool SaveOnAnyValueChanged => true;

    public virtual void Load()
    {
        // Also passed to the storage, which returns this same object when nothing readable is
        // stored.
        var defaults = CreateDefaultState();

        // A stored nil is read without an error, as a missing state.
        var state = _Storage.LoadData<TState?>(StateName, defaults) ?? defaults;
        // Must precede the loop, because each setting copies its initial value from the state.
        Correct(state);
        foreach (var (field, mark) in _Descriptors)
        {
            // The kind must match the field's exact type: a bool field needs a setting of bool, or
            // loading fails here instead of at a later GetValue.
            var wanted = typeof(IReadonlyReactiveSetting<>).MakeGenericType(field.FieldType);
            if (!mark.ChangeStrategyType.IsAssignableTo(wanted))
                throw new InvalidOperationException($"{mark.ChangeStrategyType.FullName} is not {wanted.FullName}!");
            // Add throws if two fields carry the same name.
            _Settings.Add(mark.Name, Activator.CreateInstance(mark.ChangeStrategyType, [field.GetValue(state)])!);
        }
    }

    public virtual void Unload() => Save();

    public IReadonlyReactiveSetting<T> GetValue<T>(string name) => (IReadonlyReactiveSetting<T>)Find(name);

    public object? GetObjValue(string name) => ((ISetting)Find(name)).ObjValue;

    public ISettingsService SetValue<T>(string name, T value)
    {
        ((ReactiveSetting<T>)Find(name)).Value = value;
        // Subscribers of an immediate setting have already run by now, so an exception from one of
        // them prevents the save. Setting an equal value still saves.
        return SaveChange();
    }

    public ISettingsService SetObjValue(string name, object? value)
    {
        ((ISetting)Find(name)).ObjValue = value;
        return SaveChange();
    }

    public void ApplySettings()
    {
        foreach (var setting in _Settings.Values.OfType<IAppliedSetting>())
            setting.ApplySetting();
    }

    public void Save()
    {
        // Starts from a new state, so an unmarked field keeps its stored value only if
        // AddOtherState fills it in.
        var state = new TState();
        foreach (var (field, mark) in _Descriptors)
            field.SetValue(state, ((ISavedSetting)Find(mark.Name)).SavedValue);
        AddOtherState(state);
        _Storage.SaveData(StateName, state);
    }

    /// <summary>The values of a first start. Called at every start, whether or not a state is stored.</summary>
    protected virtual TState CreateDefaultState() => new();

    /// <summary>Corrects stored values that are out of range.</summary>
    protected virtual void Correct(TState state) { }

    /// <summary>Adds what is stored besides the settings.</summary>
    protected virtual void AddOtherState(TState state) { }

    object Find(string name) =>
        _Settings.TryGetValue(name, out var setting) ? setting : throw new KeyNotFoundException($"setting with name {name} not found!");

    SettingsService<TState> SaveChange()
    {
        if (SaveOnAnyValueChanged)
            Save();
        return this;
    }
}
