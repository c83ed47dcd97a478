using Zeph.Core;

namespace Zeph.Hangar;

/// <summary>In the menu everything is visible.</summary>
[NotBuilt]
public sealed class MenuVisionService : IVisionService;
