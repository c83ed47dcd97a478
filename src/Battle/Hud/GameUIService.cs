using Zeph.UI;

namespace Zeph.Hud;

/// <summary>Battle UI states and panels.</summary>
[NotBuilt]
public sealed class GameUIService : UIPanelService;
