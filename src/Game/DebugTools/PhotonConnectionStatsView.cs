using Vantor.Interface;

namespace Zeph.DebugTools;

/// <summary>The room's response time, and the data sent and received per second.</summary>
sealed class PhotonConnectionStatsView : Component
{
    const float UpdateTime = 1;

    long _LastSent, _LastReceived;
    float _Time;

    public required Text PingText { get; init; }
    public required Text SendText { get; init; }
    public required Text ReceiveText { get; init; }

    public static void Build(IElement page)
    {
        var row = page.Row(24);
        Text Value(string name)
        {
            row.Label(name, TextStyle.Small, Palette.TextMid);
            return row.Label("", TextStyle.Small with { Tabular = true });
        }

        row.Add(new PhotonConnectionStatsView { PingText = Value("Ping, ms"), SendText = Value("Sent"), ReceiveText = Value("Received") });
    }

    protected override void OnFrame()
    {
        var room = ContainerHolder.Container.Resolve<PhotonVantorClient>();
        PingText.Value = $"{room?.Ping ?? 0}";
        _Time += App.Clock.RealDeltaTime;
        if (_Time < UpdateTime)
            return;

        _Time = 0;
        var (sent, received) = room?.Traffic ?? default;
        SendText.Value = $"{Math.Max(0, sent - _LastSent)}";
        ReceiveText.Value = $"{Math.Max(0, received - _LastReceived)}";
        _LastSent = sent;
        _LastReceived = received;
    }
}
