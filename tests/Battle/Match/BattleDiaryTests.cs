/*
 * Checks which saved diaries BattleDiary.Read accepts. Each case is written to the diary's file
 * and read back for the room named "room"; a diary of another room, broken JSON, a null entry, a
 * negative count or a damage beyond the range of a float yields null instead of an exception.
 */
using Quill.Protocol;
using TamberLib.Fleet.Equipment;
using Zeph.Match;

namespace Zeph.Tests.Match;

public sealed class BattleDiaryTests
{
    [Theory]
    [InlineData("""{ "RoomName": "room", "Deeds": { "3": { "Kills": { "Ship": 2 } } }, "DamageByWeaponSlot": { "Turret": 12.5 } }""", true)]
    [InlineData("""{ "RoomName": "another" }""", false)]
    [InlineData("""{ "RoomName": "room", "Deeds": { "3": null } }""", false)]
    [InlineData("""{ "RoomName": "room", "Deeds": { "3": { "Kills": null } } }""", false)]
    [InlineData("""{ "RoomName": "room", "Deeds": { "3": { "Kills": { "Ship": -2 } } } }""", false)]
    [InlineData("""{ "RoomName": "room", "DamageByWeaponSlot": { "Turret": 1e99 } }""", false)]
    [InlineData("""{ "RoomName": "ro""", false)]
    public void Only_a_sound_diary_of_the_same_room_is_read(string file, bool isRead)
    {
        using var app = new App();
        File.WriteAllText(BattleDiary.FilePath, file);
        var diary = BattleDiary.Read("room");
        Assert.Equal(isRead, diary is not null);
        // A refused diary counts as zeros here, so one comparison serves both outcomes.
        Assert.Equal(isRead ? (2, 12.5f) : (0, 0), (
            diary?.Deeds[3].Kills[PawnType.Ship] ?? 0, diary?.DamageByWeaponSlot[EquipmentSlotType.Turret] ?? 0));
    }
}
