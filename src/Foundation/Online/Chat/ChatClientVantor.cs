namespace TamberLib.Online.Chat;

/// <summary>The connection to the chat server.</summary>
[NotBuilt]
public sealed class ChatClientVantor : Component
{
    [Template("Prefabs/Chat/ChatClientVantor")]
    static SceneObject Build() => new SceneObject("ChatClientVantor").Add(new ChatClientVantor()).Object;
}
