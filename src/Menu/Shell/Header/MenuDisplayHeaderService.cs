using Quill.Services;
using Quill.Signals;

namespace Zeph.Shell.Header;

/// <summary>Remembers what the screen and the window over it ask of the header, and shows the upper one.</summary>
public sealed class MenuDisplayHeaderService : ILoadableService, IUnloadableService
{
    [Dependency] readonly HeaderPanel _Header = null!;
    [Dependency] readonly CurrencyMenuService _Currencies = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    readonly SortedList<HeaderStatePriority, HeaderState> _LastStates = [];

    public void Load()
    {
        _SignalBus.Subscribe<ChangeHeaderSignal>(OnChangeHeader, this);
        _Header.AvailableItemBadge.Setup();
    }

    public void Unload()
    {
        // A badge that was never shown is not notified of its end, and would keep the whole port in memory.
        _Header.AvailableItemBadge.DeInitialize();
    }

    void OnChangeHeader(ChangeHeaderSignal signal)
    {
        if (signal.Remove)
            _LastStates.Remove(signal.Priority);
        else
            _LastStates[signal.Priority] = signal.HeaderState;
        if (_LastStates.Count > 0)
            RefreshHeader(_LastStates.Values[^1]);
    }

    void RefreshHeader(HeaderState state)
    {
        if (state.HeaderTextState is { Set: true, HeaderText: var title })
            _Header.HeaderText.Shown(!string.IsNullOrEmpty(title)).Value = title ?? "";
        if (state.CurrenciesState.Set)
        {
            _Header.CurrencyGroup.Highlight = state.CurrenciesState.HighlightCurrencies;
            _Currencies.SetCurrenciesDisplayed(state.CurrenciesState.CurrenciesDisplayed);
        }
        _Header.ReturnButton.Shown(state.ButtonsState.ShowReturn);
        _Header.RightButtonGroup.Shown(state.ButtonsState.ShowShop);
        _Header.ThemeControllerGroup.SetTheme(state.UITheme);
    }
}
