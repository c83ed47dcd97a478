using System.Text;
using TamberLib.Formatting;
using TamberLib.Online.Chat;
using TamberLib.Remote.Chat;
using Zeph.Online.Chat;

namespace Zeph.Tests.Chat;

public sealed class ChatFormatTests
{
    [Theory]
    [InlineData("Cruiser at B4, 8.4 km. Go on.Fire! Shiitake in Scunthorpe, 1 < 2", null, "")]
    [InlineData("""{"SourceType":1,"ItemId":"pawn_ship_destroyer_tarrick","Version":"0.1.0","Hash":5}""", null, "")]
    [InlineData("je suis en retard, deux retards. Ima shite iru. Snart slut! B4.De facto 2", null, "")]
    [InlineData("まだ死ねない! 死ね", "まだ死ねない! **", "BadWord 1", SystemLanguage.Japanese)]
    [InlineData("$HIT, you b1tches", "****, you *******", "BadWord 2")]
    [InlineData("ну ты мудак, arschloch", "ну ты *****, arschloch", "BadWord 1")]
    [InlineData("你傻逼啊🖕", "你**啊**", "BadWord 2")]
    [InlineData("fu<i>ck</i>", "****", "RichText 2, BadWord 1")]
    [InlineData("see Gold.RU/x or http://a", "see ********* or ********", "Links 2")]
    [InlineData("GG, but WHY DID YOU RUN!!!!!!", "GG, but why did you run!!!", "")]
    public void The_filter_hides_what_is_forbidden_and_leaves_the_rest(
        string text, string? filtered, string found, SystemLanguage language = SystemLanguage.Russian)
    {
        using var app = new App();
        string expected = filtered ?? text;
        var filter = new BadWordFilterAdapter();
        var findings = filter.Filter(ref text, language).Concat(filter.Filter(ref text, SystemLanguage.English));
        Assert.Equal((expected, found), (text, string.Join(", ", findings.Select(each => $"{each.Key} {each.Value}"))));
    }

    [Fact]
    public void A_single_word_is_known_through_capitals_blanks_and_digits()
    {
        using var app = new App();
        Assert.Equal([true, true, false], ((string[])["Sh-I 9t", "СУ КА", "ship"]).Select(BadWordsFilter.IsBadWord));
    }

    [Fact]
    public void A_packet_has_every_member_in_its_order()
    {
        var sender = ClientInfo.Create("t", "Я", [1]);
        var packet = new ChatProtocol { CommandType = CommandType.BanUser, Time = DateTime.UnixEpoch, ClientInfo = sender };
        const string Expected = """
            {"CommandType":200,"Version":1,"Time":"1970-01-01T00:00:00Z","ChannelName":null,"Body":null,
            "ClientInfo":{"Id":null,"Name":"Я","Token":"t","ClientMeta":"AQ==","AuthData":null},
            "Clients":null,"MessageHistory":null,"SendTo":null,"BanReason":0,"Tag":0,"BodyMetadata":null}
            """;
        Assert.Equal(Expected.ReplaceLineEndings(""), Encoding.UTF8.GetString(packet.Write()));
    }

    [Fact]
    public void Only_a_message_with_text_and_metadata_of_this_version_is_decoded()
    {
        byte[] sound = ChatMessageHelper.EncodeMessage(Guid.NewGuid(), Guid.Empty);
        Assert.Equal((79, "94C001D924"), (sound.Length, Convert.ToHexString(sound[..5])));
        Assert.Equal("9307C0C3", Convert.ToHexString(ChatMetadata.Write(new ChatPlayerMeta { Level = 7, Moderator = true })));

        var message = new ChatMessage(DateTime.UnixEpoch, null, "t", "An🚢n", null, "hi", [0x93, .. sound[1..41]]);
        Assert.True(ChatMessageHelper.TryDecodeMessage(message, out var data));
        Assert.Equal("Ann", data.FromPlayerNickname);
        byte[]?[] unsound = [null, [], [0xc0], sound[..20], [0x94, 0xc0, 2, .. sound[3..]]];
        Assert.All(unsound, bytes => Assert.False(ChatMessageHelper.TryDecodeMessage(message with { MessageMetadata = bytes }, out _)));
        Assert.False(ChatMessageHelper.TryDecodeMessage(message with { Message = "" }, out _));
    }

    [Fact]
    public void The_cipher_is_XTEA()
    {
        var cipher = Consts.Init("000102030405060708090a0b0c0d0e0f");
        byte[] secret = cipher.Encrypt("ABCDEFGH"u8);
        Assert.Equal("497DF3D072612CB5", Convert.ToHexString(secret[..8]));
        Assert.Equal("ABCDEFGH"u8.ToArray(), cipher.Decrypt(secret));
        Assert.Null(cipher.Decrypt(secret.AsSpan(1)));
    }
}
