namespace Quill.Online.Backend;

/// <summary>Logs in with an account of the platform.</summary>
[NotBuilt]
public class SocialLoginProvider;
