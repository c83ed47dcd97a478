using System.Collections;

namespace Zeph.Startup;

/// <summary>The player's consent to sending data: asked once for each <see cref="Number"/>, and kept on the device.</summary>
public sealed class GDPRService
{
    public const string AcceptedGDPRKey = AnalyticsEventSender.ConsentKey;

    /// <summary>
    /// The version of the consent. If you add something to the data that is sent, name it in the text and increase this number.
    /// </summary>
    public const int Number = 2;

    [Dependency] readonly IWindowsService _UIWindowsService = null!;

    public bool AcceptedGDPR => App.Current.Preferences.GetInt(AcceptedGDPRKey) >= Number;

    public void ShowGDPRWindow() =>
        _UIWindowsService.ScheduleWindowOpening<GdprWindow, bool, object?>(WindowsParameters.DefaultCritical, setupData: null, OnAnswer);

    static void OnAnswer(bool hasAccepted)
    {
        if (!hasAccepted)
            return;
        App.Current.Preferences.SetInt(AcceptedGDPRKey, Number);
        App.Current.Preferences.Flush();
    }
}

/// <summary>Asks for consent and waits for the answer, unless it has already been given.</summary>
public sealed class WaitAcceptedGDPRTask : FiberTask
{
    [Dependency] readonly GDPRService _GdprService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    protected override IEnumerator RoutineTask()
    {
        if (_GdprService.AcceptedGDPR)
            yield break;
        _GdprService.ShowGDPRWindow();
        yield return Wait.Until(() => _GdprService.AcceptedGDPR);
        _SignalBus.FireSignal(new GDPRAcceptedSignal());
    }
}
