namespace Zeph.Core;

/// <summary>Says which entities the local player sees.</summary>
[NotBuilt]
public interface IVisionService;
