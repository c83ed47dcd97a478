using Zeph.UI;

namespace Zeph.Shell;

/// <summary>The port screen.</summary>
[NotBuilt]
public sealed class PortUIState : UIState;
