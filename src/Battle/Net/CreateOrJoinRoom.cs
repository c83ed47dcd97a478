using Zeph.Hosting;

namespace Zeph.Net;

/// <summary>Creates the room of the match, or joins it.</summary>
[NotBuilt]
public sealed class CreateOrJoinRoom : NotBuiltTask
{
    public CreateOrJoinRoom(float seconds) { }
}
