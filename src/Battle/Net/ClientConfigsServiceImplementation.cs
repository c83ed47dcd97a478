using Quill.Net;

namespace Zeph.Net;

/// <summary>Builds the configuration of a battle from the match and the items.</summary>
[NotBuilt]
public sealed class ClientConfigsServiceImplementation : ClientConfigsService;
