using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using Quill.Net;

namespace Quill.Hosting;

/// <summary>What every server of one process is started with.</summary>
/// <param name="Address">How players are told to reach them, and their ports.</param>
/// <param name="Switches">For what only one kind of server can be told.</param>
public sealed record ServerSetup(IPAddress Listen, ServerAddress Address, DataFolder Data, Tickets Tickets, CommandLine Switches)
{
    public ContentFiles Content { get; init; } = ContentFiles.Shipped;

    /// <summary>The servers' calendar, and the matchmaker's timers.</summary>
    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>Opens a UDP port for a server that polls the socket on its own thread.</summary>
    public void Open(NetManager socket, int port)
    {
        socket.IPv6Enabled = Listen.AddressFamily == AddressFamily.InterNetworkV6;
        var overIPv4 = socket.IPv6Enabled ? IPAddress.Loopback : Listen;
        if (!socket.StartInManualMode(overIPv4, Listen, port))
            throw new IOException($"UDP port {port} cannot be opened.");
    }
}
