using TamberLib.Serialization;
using TamberLib.State.Formats;

namespace TamberLib.State.SaveSystem;

public static class LocalProfile
{
    /// <summary>Returns the profile in the store, or a new one only if the store has none at all.</summary>
    /// <exception cref="SaveException">There is a profile, but it cannot be read.</exception>
    public static UserProfile LoadOrCreate(IStorage storage, Guid newPlayerId)
    {
        if (storage.UserProfile is not { } saved)
            return DefaultStateFactory.MakeDefaultState(newPlayerId);

        try
        {
            return Serializer.Deserialize<UserProfile>(saved) is { UserId.Length: 16, ModulesDict: not null } profile
                ? profile
                : throw new SaveException(SaveFault.Damaged, "The saved profile is incomplete.");
        }
        catch (MessagePackSerializationException exception)
        {
            throw new SaveException(SaveFault.Damaged, $"The saved profile cannot be read: {exception.Message}", exception);
        }
    }

    /// <summary>Whether the profile in the store is this player's, however old it is.</summary>
    public static bool IsOf(UserProfile player, IStorage storage) =>
        LoadOrCreate(storage, Guid.Empty).UserId.SequenceEqual(player.UserId);
}
