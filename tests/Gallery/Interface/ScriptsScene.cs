/*
 * Shows how text is shaped, wrapped and fitted, on one grid of cards. OnCreated makes a card for
 * each entry in _Samples, with a shortened title over a wrapped paragraph, then adds one card for
 * markup and one for text that must not be read as markup or does not fit. Nothing changes after
 * that.
 */
using Vantor.Interface;

namespace Zeph.Gallery.Interface;

[GalleryScene("scripts", "text in seven scripts, shaped and wrapped; markup; foreign text without it")]
sealed class ScriptsScene : GalleryScene
{
    /// <summary>
    /// The texts are picked for what they mix. Latin joins four languages with many accents, Arabic
    /// runs right to left around Latin letters and figures, and Thai and Chinese have no spaces, so
    /// their lines must break elsewhere.
    /// </summary>
    static readonly (string Script, string Title, string Text)[] _Samples =
    [
        ("Latin", "Überfall in der Meerenge", "Your ship stays behind without you. Él señaló: „Żagiel płonie“, và tàu đã chìm sau 12.6 s."),
        ("Cyrillic", "Бой в проливе", "Ваш корабль обнаружен. Торпеды слева по борту, до цели 8,4 км. Їхній есмінець іде на дно."),
        ("Arabic", "معركة في المضيق", "تم رصد سفينتك. المدمرة (Corsair) على بعد 8.4 كم، والطوربيدات جاهزة بنسبة 82% للإطلاق الآن."),
        ("Hindi", "जलडमरूमध्य में युद्ध",
            "आपका जहाज़ देख लिया गया है। शत्रु की पनडुब्बी दक्षिण-पश्चिम में है, प्रक्षेपास्त्र तैयार कीजिए।"),
        ("Thai", "ศึกที่ช่องแคบ", "เรือของคุณถูกตรวจพบแล้วเรือดำน้ำของศัตรูอยู่ทางทิศตะวันตกเฉียงใต้เตรียมตอร์ปิโดให้พร้อมยิงเดี๋ยวนี้"),
        ("Chinese", "海峡之战", "你的战舰已被发现。敌方潜艇位于西南方向，距离8.4公里，请准备鱼雷（共四枚），等待开火命令。"),
        ("Korean", "해협 전투", "함선이 발각되었습니다. 적 잠수함이 남서쪽 8.4 km 지점에 있습니다. 어뢰를 준비하십시오."),
    ];

    protected override void OnCreated()
    {
        var grid = Ui.Screen("Scripts", parent: Object).SampleGrid();
        foreach (var (script, title, text) in _Samples)
        {
            var card = grid.Sample(script);
            card.Label(title, new TextStyle(44, FontWeight.Bold, LineHeight: 1.4f)).Shortened();
            card.Paragraph(text, new TextStyle(24, LineHeight: 1.6f));
        }

        var markup = grid.Sample("Markup");
        // The narrow no-break spaces hold 1 200 and +8 % together when the line wraps.
        markup.Paragraph(
            "Upgrade for <icon=gold><b>1\u202F200</b> and gain <color=good>+8\u202F%</color> <i>speed</i> ▶ "
            + "<size=150%><color=#FFB340>Legendary</color></size>, ready in <mspace=0.62em>07:41</mspace>.",
            new TextStyle(24, LineHeight: 1.5f));
        markup.Label("Victory", TextStyle.Showpiece, Palette.Signal);

        var foreign = grid.Sample("Foreign text, shortened, shrunk");
        // Set through Literal, so the tags should appear as typed instead of making huge text.
        foreign.Label("", new TextStyle(24)).Literal = "<size=300><color=bad>Admiral</color>";
        foreign.Label("A name that is far too long for the room that this row has to give", new TextStyle(24)).Shortened();
        // The fixed height forces the choice: once wrapped lines fill it, only a smaller size can
        // make the rest fit.
        foreign.Paragraph("Translations may be much longer: the text wraps first and then drops in size until it fits.", new TextStyle(32))
            .Sized(0, 64).Overflow = TextOverflow.Shrink;
    }
}
