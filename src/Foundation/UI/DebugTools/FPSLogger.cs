using System.Collections;
using System.Globalization;
using System.Text;
using Vantor.Devices;
using Vantor.Interface;
using Vantor.Web;

namespace Quill.UI.DebugTools;

/// <summary>After a click on its <see cref="FPSCounter"/>, samples the frame rate and sends it to a spreadsheet's web script.</summary>
/// <remarks>
/// Without the script's address and the two ids it sends nothing. The ids give access to the spreadsheet, so they are never logged.
/// </remarks>
public sealed class FPSLogger : Widget, IPressHandler
{
    const string Hidden = "...";

    FPSCounter? _FPSCounter;
    TextStyle _RestingStyle;

    /// <summary>Real seconds between samples.</summary>
    public float MesaureRate { get; init; } = 1;

    /// <summary>Real seconds after which it sends the samples automatically; a second click sends them earlier.</summary>
    public float SendDuration { get; init; } = 300;
    public string BaseAddress { get; init; } = "";
    public string ScriptId { get; init; } = "";
    public string SheetId { get; init; } = "";
    public bool PerformanceCheck { get; set; }

    public static string BuildWebRequestURL(string url, params (string Key, string Value)[] args) =>
        url + string.Concat(args.Select((pair, index) => $"{(index == 0 ? '?' : '&')}{pair.Key}={Uri.EscapeDataString(pair.Value)}"));

    public void OnClick(PointerEvent pointer) => ToggleRecording();

    public void ToggleRecording()
    {
        if (_FPSCounter is null)
            return;
        SetRecording(_FPSCounter, !PerformanceCheck);
        if (PerformanceCheck)
            Start(Record(_FPSCounter));
    }

    protected override void OnCreated()
    {
        RectTransform.CatchesPointer = true;
        _FPSCounter = Object.Get<FPSCounter>();
        _RestingStyle = Object.Get<Text>()?.Style ?? default;
    }

    IEnumerator Record(FPSCounter counter)
    {
        var samples = new StringBuilder();
        for (var elapsed = 0f; elapsed < SendDuration && PerformanceCheck; elapsed += MesaureRate)
        {
            yield return Wait.RealSeconds(MesaureRate);
            samples.Append($"{counter.CurrentFPS},");
        }

        if (BaseAddress == "" || ScriptId == "" || SheetId == "")
        {
            Log.Info($"No spreadsheet is set up for the frame rates: {samples}");
        }
        else
        {
            Log.Info("Sending the frame rates to " + Address(Hidden, Hidden, samples.ToString()));
            yield return WebRequest.Get(Address(ScriptId, SheetId, samples.ToString()));
        }

        SetRecording(counter, false);
    }

    void SetRecording(FPSCounter counter, bool isOn)
    {
        PerformanceCheck = isOn;
        counter.Text.Style = isOn ? _RestingStyle with { Weight = FontWeight.Bold, Raked = true } : _RestingStyle;
    }

    string Address(string scriptId, string sheetId, string samples) => BuildWebRequestURL(
        $"{BaseAddress}/macros/s/{scriptId}/exec",
        ("sheetId", sheetId),
        ("array", samples),
        ("project", "Zeph"),
        ("version", Device.AppVersion),
        ("scene", App.Stage.Active.Name),
        ("time", App.Clock.GetLocalNow().ToString("MM.dd.yyyy HH.mm.ss", CultureInfo.InvariantCulture)),
        ("device", Device.Model));
}
