using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using Quill.Net;

namespace Quill.Hosting;

/// <summary>The settings with which all servers of one process are started.</summary>
/// <param name="Address">The address given to players, and the servers' ports.</param>
/// <param name="Switches">For switches that only one kind of server has.</param>
public sealed record ServerSetup(IPAddress Listen, ServerAddress Address, DataFolder Data, Tickets Tickets, CommandLine Switches)
{
    public ContentFiles Content { get; init; } = ContentFiles.Shipped;

    /// <summary>The clock for the servers' calendar and the matchmaker's timers.</summary>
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
