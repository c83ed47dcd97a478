namespace Zeph.Shell;

/// <summary>Lets a tester slow the loading of the menu down.</summary>
[NotBuilt]
public sealed class LongLoadMenuTestService;
