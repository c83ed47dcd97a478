/*
 * Closes a test drive without rewards or records: SetResult changes the screen, shows a banner and
 * starts the coroutine that returns to the port. Unload stops that coroutine, so that it cannot
 * switch context after the service has gone.
 */
using System.Collections;
using Quill.Protocol.Snapshots;
using Quill.Services;
using Quill.Toolbox;
using Zeph.Contexts;
using Zeph.Hud.Results;
using Zeph.UI;

namespace Zeph.Match;

/// <summary>A test drive has no result: when it is over it says so, and soon after returns to the port.</summary>
public sealed class TestDriveMatchResultService : BaseMatchResultService, IUnloadableService
{
    /// <summary>
    /// Used for both the banner and the return, so the text stays up until the port is called.
    /// </summary>
    const float WaitTime = 5;

    [Dependency] readonly ToMenuSwitchContextService _SwitchContextService = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;
    [Dependency] readonly PanelSettings _PanelSettings = null!;

    Routine? _ToPort;

    public void Unload() => _VantorEventProvider.Stop(_ToPort);

    /// <summary>
    /// Leaving early needs no banner and no timed return.
    /// </summary>
    protected override void SetLeaveResult() { }

    protected override void SetResult(MatchResult result, EndReason reason)
    {
        _UIPanelService.SwitchToState<PrepareUIState>(needSaveHistory: false);
        new VerdictBanner(Ui.Screen("Test drive over", parent: _PanelSettings.Object))
            .Announce("Game/Result/TestDrive", "Game/Result/TestDrive/Text", Palette.Info, staySeconds: WaitTime);
        _ToPort = _VantorEventProvider.Start(ToPortTask());
    }

    IEnumerator ToPortTask()
    {
        yield return Wait.NextFrame;
        yield return Wait.Seconds(WaitTime);
        _SwitchContextService.ReturnToPort();
    }
}
