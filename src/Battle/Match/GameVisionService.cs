using Zeph.Core;

namespace Zeph.Match;

/// <summary>Entity visibility and hidden weapons.</summary>
[NotBuilt]
public sealed class GameVisionService : IVisionService;
