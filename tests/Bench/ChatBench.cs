using Quill.Tests;
using Quill.Tests.Chat;

namespace Zeph.Bench;

/// <summary>A hundred thousand hostile packets and as many stray datagrams at the chat's port, and what they leave behind.</summary>
[Bench("chat")]
public sealed class ChatBench : Benchmark
{
    const int Packets = 100_000, WarmingPackets = 20_000;
    const double Megabyte = 1024 * 1024;

    public override void Run(Report report)
    {
        using var servers = new TestServers("--only", "chat");
        using var siege = new ChatSiege(servers.Address, servers.Tickets);
        siege.Attack(WarmingPackets);
        long before = GC.GetTotalMemory(forceFullCollection: true);
        siege.Attack(Packets);
        report.Figure("memory gained in the siege", (GC.GetTotalMemory(forceFullCollection: true) - before) / Megabyte, "MB", atMost: 4);
        report.Figure("honest players answered after it", siege.IsAnswered() ? 1 : 0, "", atLeast: 1);
    }
}
