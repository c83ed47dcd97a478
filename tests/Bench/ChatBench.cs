using Quill.Tests;
using Quill.Tests.Chat;

namespace Zeph.Bench;

/// <summary>
/// Sends a hundred thousand hostile packets and as many stray datagrams to the chat's port, and checks what they leave behind.
/// </summary>
[Bench("chat")]
public sealed class ChatBench : Benchmark
{
    const int Packets = 100_000, WarmingPackets = 2000;
    const double Megabyte = 1024 * 1024;

    /// <summary>
    /// The transport keeps a closed connection until its time-out, so an attack's memory depends on its rate and not on its length.
    /// </summary>
    static readonly TimeSpan _UntilClosedLinesAreGone = TimeSpan.FromSeconds(17);

    public override void Run(Report report)
    {
        using var servers = new TestServers("--only", "chat");
        using var siege = new ChatSiege(servers.Address, servers.Tickets);
        siege.Attack(WarmingPackets);
        long before = GC.GetTotalMemory(forceFullCollection: true);
        siege.Attack(Packets);
        report.Figure("memory held at the end of the siege", Gained(), "MB");
        Thread.Sleep(_UntilClosedLinesAreGone);
        report.Figure("memory that it leaves behind", Gained(), "MB", atMost: 4);
        report.Figure("honest players answered after it", siege.IsAnswered() ? 1 : 0, "", atLeast: 1);

        double Gained() => (GC.GetTotalMemory(forceFullCollection: true) - before) / Megabyte;
    }
}
