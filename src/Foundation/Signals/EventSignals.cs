using TamberLib.Trade.Roulettes;

namespace Zeph.Signals;

/// <summary>Requests the roulette screen, on this tab or, without one, on any.</summary>
public readonly record struct OpenDropRouletteSignal(string? TabToOpen);

/// <summary>The roulettes have been refreshed.</summary>
public readonly record struct RefreshDropRouletteSignal;

/// <summary>A roulette has been spun, once or ten times; its animation follows.</summary>
public readonly record struct RotateRouletteSignal(TypeRouletteRotate Type, int Count);

/// <summary>A spin has shown a prize that other players should be told about.</summary>
public readonly record struct RouletteFeaturedWinSignal(RouletteType Type, string ItemId, int Count);

/// <summary>Asks for the screen of the holiday event.</summary>
public readonly record struct OpenEventPanelSignal;

/// <summary>The screen of the holiday event has been refreshed.</summary>
public readonly record struct RefreshEventSignal;

/// <summary>The game has checked again whether the holiday event may be shown, even if the result is the same.</summary>
public readonly record struct ChangeCanShowEventSignal;

/// <summary>Points have been added in the holiday event.</summary>
public readonly record struct ChangeEventProgressSignal(int Delta);

/// <summary>The holiday event has given out rewards.</summary>
public readonly record struct ClaimEventRewardSignal(IReadOnlyList<(string ItemId, int Count)> Rewards);

/// <summary>A holiday event has started, possibly at the same moment at which another ended.</summary>
public readonly record struct HolidayEventStartSignal;

/// <summary>The holiday event has ended.</summary>
public readonly record struct HolidayEventFinishSignal;

/// <summary>The daily reward has been claimed; its window follows.</summary>
public readonly record struct DailyRewardClaimedSignal;

/// <summary>A reward window shows this ship.</summary>
public readonly record struct AddedNewShipSignal(string ShipId);
