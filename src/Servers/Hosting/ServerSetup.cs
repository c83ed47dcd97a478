using System.Net;
using Quill.Net;

namespace Quill.Hosting;

/// <summary>What every server of one process is started with.</summary>
/// <param name="Address">How players are told to reach them, and their ports.</param>
/// <param name="Switches">For what only one kind of server can be told.</param>
public sealed record ServerSetup(IPAddress Listen, ServerAddress Address, DataFolder Data, Tickets Tickets, CommandLine Switches)
{
    public ContentFiles Content { get; init; } = ContentFiles.Shipped;

    /// <summary>The calendar that the backend keeps.</summary>
    public TimeProvider Time { get; init; } = TimeProvider.System;
}
