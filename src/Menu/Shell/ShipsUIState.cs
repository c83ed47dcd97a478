using Zeph.UI;

namespace Zeph.Shell;

/// <summary>The ship shop.</summary>
[NotBuilt]
public sealed class ShipsUIState : UIState;
