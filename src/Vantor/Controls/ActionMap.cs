namespace Vantor.Controls;

/// <summary>Named actions and the controls that drive them.</summary>
public sealed class ActionMap : IDisposable
{
    readonly InputAction[] _Actions;
    readonly string[] _Names;

    internal ActionMap(Input input, ActionMapRecord record, bool isModal)
    {
        Name = record.AssetName;
        Schemes = record.Schemes;
        IsModal = isModal;
        _Actions = [.. record.Actions.Select(Create)];
        _Names = [.. _Actions.Select(action => action.Name)];

        InputAction Create(ActionRecord action)
        {
            try
            {
                if (action.Schemes?.FirstOrDefault(name => name != "" && Schemes.All(scheme => scheme.Name != name)) is { } unknown)
                    throw new PlainException($"There is no control scheme '{unknown}'.");
                return new InputAction(input, action);
            }
            catch (PlainException exception)
            {
                throw new PlainException($"Action map '{Name}', action '{action.Name}': {exception.Message}");
            }
        }
    }

    public string Name { get; }
    public IReadOnlyList<InputAction> Actions => _Actions;
    public IReadOnlyList<ControlScheme> Schemes { get; }

    /// <summary>While a scheme is set here, the bindings of all others read as released.</summary>
    public ControlScheme? BindingMask { get; set; }

    /// <summary>The actions of a disabled map read as released.</summary>
    public bool Enabled { get; set; }

    /// <summary>For a dialog over everything else. While such a map is enabled, the actions of all others are locked.</summary>
    public bool IsModal { get; }

    internal bool IsDisposed { get; private set; }

    public InputAction this[string name] => Find(name) ?? throw new PlainException($"Action map '{Name}' has no action '{name}'.");

    public InputAction? Find(string name) => Array.IndexOf(_Names, name) is >= 0 and var index ? _Actions[index] : null;

    public ControlScheme Scheme(string name) => Schemes.FirstOrDefault(scheme => scheme.Name == name)
        ?? throw new PlainException($"Action map '{Name}' has no control scheme '{name}'.");

    public void Dispose()
    {
        IsDisposed = true;
        Enabled = false;
    }

    internal void BeginFrame(bool isCovered)
    {
        foreach (var action in _Actions)
            action.BeginFrame(Enabled, BindingMask, isCovered);
    }
}
