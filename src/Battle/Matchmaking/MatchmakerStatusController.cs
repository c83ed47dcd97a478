/*
 * Each of the five status signals carries a text key, and the latest one to arrive decides what
 * StatusText shows.
 */
using Zeph.Localization;
using Zeph.UI;

namespace Zeph.Matchmaking;

/// <summary>Names the stage that the start of a battle has reached.</summary>
public sealed class MatchmakerStatusController : ScreenWidget
{
    public required Text StatusText { get; init; }

    public void ChangeStatus(string key) => StatusText.Says(key);

    protected override void OnCreated() => Connect();

    protected override void OnConnected()
    {
        ShowOn<ConnectingToGameServerStatusSignal>();
        ShowOn<InitializingPlayersSearchStatusSignal>();
        ShowOn<SearchingForPlayersStatusSignal>();
        ShowOn<ConnectingToBattleStatusSignal>();
        ShowOn<LoadingTheBattleStatusSignal>();
    }

    /// <summary>
    /// Signals are listened for by their concrete type, so a further stage needs its own call in
    /// OnConnected.
    /// </summary>
    void ShowOn<TSignal>() where TSignal : IPrepareGameStatus => Listen<TSignal>(stage => ChangeStatus(stage.Key));
}
