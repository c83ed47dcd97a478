namespace Quill.Online.Backend;

/// <summary>Logs the player in.</summary>
[NotBuilt]
public interface ILoginService;
