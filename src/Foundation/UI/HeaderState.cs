namespace Zeph.UI;

/// <summary>Who sets the menu's header; a window takes precedence over the screen below it.</summary>
public enum HeaderStatePriority { Panel, Window }

/// <summary>The content of the menu's header; a part that is not <c>Set</c> does not change.</summary>
public readonly record struct HeaderState(
    UIThemeType UITheme, HeaderTextState HeaderTextState, CurrenciesState CurrenciesState, ButtonsState ButtonsState);

/// <summary>The header's title; hidden if empty.</summary>
public readonly record struct HeaderTextState(string? HeaderText)
{
    public bool Set { get; } = true;
}

/// <summary>The currencies that the header counts.</summary>
public readonly record struct CurrenciesState(bool HighlightCurrencies, IReadOnlySet<string>? CurrenciesDisplayed)
{
    public bool Set { get; } = true;
}

/// <summary>The header's buttons.</summary>
public readonly record struct ButtonsState(bool ShowReturn, bool ShowShop)
{
    public bool Set { get; } = true;
}
