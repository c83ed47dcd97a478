/*
 * Puts the interface's controls to work on one screen: a toast, a long list of friends, text
 * fields, a window of settings, item cards and a question. OnCreated builds the toast first and
 * then the panels, and most controls report through Say, which writes to the toast and to the log.
 * Setting and TwoLines are the shared building blocks for rows. State such as the chosen friend or
 * the open page lives in locals that the callbacks capture.
 */
using Vantor.Interface;

namespace Zeph.Gallery.Interface;

[GalleryScene("controls", "every control of the interface, working; the toast at the top says what each did")]
sealed class ControlsScene : GalleryScene
{
    static readonly string[] _Friends = ["Marlin", "Petrel", "Halyard", "Bowline", "Skua", "Fathom", "Leeway"];
    /// <summary>
    /// The names span Latin, Cyrillic, Arabic, Devanagari, Thai, Chinese and Korean script, so the
    /// dropdown needs glyphs for all of them and text that runs from right to left.
    /// </summary>
    static readonly string[] _Languages = ["English", "Deutsch", "Español", "Français", "Русский", "العربية", "हिन्दी", "ไทย", "中文", "한국어"];

    /// <summary>
    /// Set by BuildToast; Say fails before that.
    /// </summary>
    Text _Said = null!;

    protected override void OnCreated()
    {
        var screen = Ui.Screen("Controls", parent: Object).With(canvas => canvas.Reference = new Vector2(1920, 1080));
        screen.Plate(Palette.Ink600).BlendedTo(Palette.Ink900).Stretch();
        screen.Shade(0.5f);
        var page = screen.Box().Sized(1840, 1080);
        // Has to come before the other parts, because BuildSettings already calls Say while it
        // opens its first page.
        BuildToast(page);
        BuildFriends(page.Panel(0.97f).At(Anchor.TopLeft, 0, 124).Sized(372, 424));
        BuildFields(page.Panel(0.97f).At(Anchor.TopLeft, 0, 566).Sized(372, 248));
        BuildSettings(page.Window("Settings", 1040, () => Say("Close")).At(Anchor.Top, 0, 124).Sized(1040, 690));
        BuildItem(page.Column(18).At(Anchor.TopRight, 0, 124).Sized(372, 690));
        ControlStates.Build(page.Panel(0.97f).Along(Anchor.Bottom, 218, 28));
    }

    void Say(string what)
    {
        _Said.Literal = what;
        Log.Info(what);
    }

    void BuildToast(IElement page)
    {
        var toast = page.Plate(Palette.Ink800, Metrics.PanelCorner).BlendedTo(Palette.Ink850).Bordered(Palette.Good.WithAlpha(0.6f), 1.5f)
            .Shadowed(Shadow.Menu).At(Anchor.Top, 0, 24).Sized(520, 68).AsRow(14, new Insets(18, 0, 24, 0));
        toast.Disc(Palette.Good.WithAlpha(0.2f), 40).Icon("check", 24, Palette.Good);
        _Said = TwoLines(toast, "Mission finished", "Hit with 6 torpedoes").Second;
        toast.Label("<icon=credits> +2\u202F500", TextStyle.Figure(18));
    }

    void BuildFriends(Shape panel)
    {
        var head = panel.AsColumn(padding: new Insets(12, 0, 0, 12)).Row(padding: new Insets(12, 0, 24, 0)).Sized(0, 60);
        head.Label("Friends", TextStyle.PanelTitle).Grow();
        head.Label("3 of 10\u202F000 online", TextStyle.Small, Palette.TextMid);

        // Shared by the two local functions below: a click in a row writes it, and Show compares
        // it with the index of each row.
        int chosen = 2;
        // Declared before it is assigned because the handler in Build refers to the list that the
        // call below returns.
        VirtualizedList<FriendRow>? rows = null;
        rows = panel.Scroll().Sized(0, 100).Grow().Rows(78, Build, Show, spacing: 6);
        // Rows are made by Build and filled by Show, so a large count needs no object for each
        // friend.
        rows.Count = 10_000;

        // Makes an empty row without knowing which friend it will display. Name, state and light
        // are kept in the FriendRow so that Show can fill them later.
        FriendRow Build(RectTransform list)
        {
            var root = list.Box();
            var row = root.ListRow().Stretch(new Insets(0, 0, 12, 0));
            var portrait = row.Plate(Palette.Ink600, new Contour(6, Cut: 10)).BlendedTo(Palette.Ink700).Sized(52);
            portrait.Icon("profile", 36, Palette.TextMid);
            var light = portrait.Disc(Palette.Good, 16).Bordered(Palette.Ink800, 2.5f).At(Anchor.BottomRight, 1, 2, Anchor.Center);
            var (name, state) = TwoLines(row, "", "");
            row.Icon("chevron_right", 18, Palette.TextLow);
            var friend = new FriendRow(root, row, name, state, light);
            // Reads the index at the click, not when the row is built, since the same row can
            // stand for another friend after scrolling.
            row.Changed += _ =>
            {
                chosen = friend.Index;
                rows!.Count = rows.Count; // Shows all rows again.
                Say($"Chose {name.Value}");
            };
            return friend;
        }

        // Must set everything that differs between friends, because a reused row still carries the
        // values of its last one. In the switch, index 1 is matched before "below 3", so friends 0
        // and 2 are in port and 1 is in battle.
        void Show(FriendRow friend, int index)
        {
            friend.Index = index;
            // With the event, showing the chosen row would run its Changed handler, which shows
            // all rows again.
            friend.Row.SetWithoutEvent(index == chosen);
            // The names repeat after seven: index 2 is "Halyard", and index 9 is 9 % 7 = 2 again
            // and becomes "Halyard 9".
            friend.Name.Literal = _Friends[index % _Friends.Length] + (index < _Friends.Length ? "" : $" {index}");
            (friend.State.Value, friend.Light.Color) = index switch
            {
                1 => ("In battle, 4 min", Palette.Warn),
                < 3 => ("In port", Palette.Good),
                _ => ("Offline, 2 days", Palette.TextLow),
            };
        }
    }

    void BuildFields(Shape panel)
    {
        panel.AsColumn(6, new Insets(24, 18));
        panel.Label("Player name", TextStyle.Small, Palette.TextMid);
        var name = panel.Field("Northwind", "Your name", maxLength: 16);
        name.Submitted += value => Say($"Name: {value}");
        name.Activate();

        panel.Label("Promo code", TextStyle.Small, Palette.TextMid).Sized(0, 28).VerticalAlignment = VerticalAlign.Bottom;
        var code = panel.Field("STORM-2", "Code").With(field => field.HasError = true);
        var fault = panel.Label("This code was used already.", TextStyle.Small, Palette.BadText);
        // The message is there from the start, to match the field's error, and goes at the first
        // edit.
        code.Changed += _ => fault.Shown(false);
    }

    void BuildSettings(WindowFrame window)
    {
        // Filled by Page in the order of its calls, which must match the order of the tab names,
        // since Open finds a page by the index of its tab.
        var pages = new List<RectTransform>();
        var tabs = window.Body.Segments(["Game", "Sound", "Display"], changed: Open);
        tabs.Toggles[2].Badge().At(Anchor.TopRight, 20, 12, Anchor.Center);

        var game = Page();
        Setting(game, "camera", "Camera shake", "Shake the view when guns fire and shells hit").Toggle(true, on => Say($"Shake {on}"));
        Setting(game, "vibration", "Vibration", "Works with a game controller").Toggle(false, on => Say($"Vibration {on}"));
        // The slider runs to 100 rather than to a fraction, so the value is formatted as it is,
        // and WholeNumbers keeps it free of decimals.
        Setting(game, "zoom", "Aim speed", "How fast the view turns with the mouse")
            .Slider(64, value => Say($"Aim speed {value}"), max: 100, format: value => $"{value}").Sized(400, 48).WholeNumbers = true;
        Setting(game, "range", "Distances", "Unit for all distances, in port and at sea")
            .Segments(["Kilometres", "Miles"], changed: index => Say($"Unit {index}")).Sized(260, 46);
        // The callback gets a position, not a text, so it looks the name up in the same array that
        // filled the list.
        Setting(game, "language", "Language", "Texts and voices")
            .Dropdown(_Languages, changed: index => Say($"Language {_Languages[index]}")).Sized(260, 46);
        Setting(game, "keyboard", "Key hints", "Show the keys on the controls").Toggle(true, on => Say($"Key hints {on}"));

        var sound = Page();
        var bar = Setting(sound, "download", "Voices", "Follows the slider").Bar(Palette.Info, 12, showsLoss: true).Sized(400, 12);
        // Set before the slider is made, which takes its starting value from the bar. From then on
        // the slider writes to the bar.
        bar.Value = 0.5f;
        Setting(sound, "music", "Music", "In the port").Slider(bar.Value, value => bar.Value = value).Sized(400, 48);
        Setting(sound, "voice", "Voice chat", "Needs a microphone").Toggle().WithTooltip("No microphone was found.").Interactable = false;

        var display = Page();
        // The callback reports the position of the segment, so a click on "130" says "Size 2".
        Setting(display, "display", "Size of the interface", "90 to 130 %")
            .Segments(["90", "100", "130"], 1, index => Say($"Size {index}")).Sized(260, 46);

        window.Footer.Label("Changes are saved at once.", TextStyle.Body, Palette.TextMid).Grow();
        window.Footer.Button("Reset to default", () => Say("Reset"), ButtonKind.Quiet);
        window.Footer.Button("Done", () => Say("Done"), ButtonKind.Primary).Sized(214, 56);
        // Comes last because it needs the finished list: it shows the first page and hides the
        // others, which would otherwise all be visible together. It also puts "Page 0" in the
        // toast.
        Open(0);

        RectTransform Page()
        {
            pages.Add(window.Body.Column());
            return pages[^1];
        }

        void Open(int chosen)
        {
            Say($"Page {chosen}");
            foreach (var (index, page) in pages.Index())
                page.Shown(index == chosen);
        }
    }

    void BuildItem(RectTransform column)
    {
        // Both cards' toggles name this group as theirs, which ties them into one choice.
        var cards = column.Row(16).Add(new ToggleGroup());
        foreach (var (name, icon, rarity, stars) in new[] { ("Albatross", "drone", "legendary", 4), ("Torpedo", "torpedo", "rare", 3) })
        {
            var color = Palette.OfRarity(rarity);
            var card = cards.Card(color).Sized(178, 190).WithTooltip($"A {rarity} item. Click it to choose it.");
            card.Icon(icon, 92, Color.Lerp(color, Color.White, 0.55f)).At(Anchor.Center, 0, 18);
            card.Label(string.Concat(Enumerable.Repeat("<icon=star>", stars)), TextStyle.Tiny).At(Anchor.BottomLeft, 10, 36);
            card.Label(name, TextStyle.SmallLabel).At(Anchor.BottomLeft, 12, 12);
            card.Label($"{stars * 3 - 1}", TextStyle.Figure(16)).At(Anchor.TopRight, 24, 8);
            // The negative inset makes the frame reach 5 beyond the card on each side. It has no
            // fill, so its border is all that can be seen of it.
            var frame = card.Plate(Color.Clear, new Contour(12, Cut: 21)).Stretch(-5);
            // The look drives the border's opacity: 1 when chosen, 0.4 when merely hovered or
            // focused, and 0 otherwise. Max keeps a chosen card at full strength under the
            // pointer. The card with four stars starts chosen.
            card.Add(new Toggle { IsOn = stars == 4, Group = cards }).Look = state =>
                frame.Bordered(Palette.SignalHi.WithAlpha(Math.Max(state.On, 0.4f * Math.Max(state.Hover, state.Focus))), 3);
        }

        var offer = column.Panel(0.97f).AsColumn(12, 24).Grow();
        offer.Label("Legendary scout drone", TextStyle.Row, Color.Lerp(Palette.OfRarity("legendary"), Color.White, 0.25f));
        offer.Bar(Palette.Signal, 10).Value = 0.7f;
        var slow = offer.Button("Upgrade", icon: "upgrade").WithKey("U");
        // Attached after the button exists, because the handler needs the button itself to mark it
        // busy and to release it again after the delay.
        slow.Clicked += () =>
        {
            slow.Busy = true;
            App.Clock.After(2, () => slow.Busy = false);
        };
        offer.Button("4.99 €", () => Say("Paid"), ButtonKind.Paid);

        var question = column.Panel(0.97f).AsColumn(12, 24);
        question.Label("<color=warn><icon=warning></color> Leave the battle?", TextStyle.PanelTitle);
        question.Paragraph("Your ship stays behind without you. You get no rewards.");
        var answers = question.Row(12);
        answers.Button("Leave", () => Say("Leave"), ButtonKind.Danger, height: 52).Grow();
        answers.Button("Stay", () => Say("Stay"), height: 52).Grow();
    }

    /// <summary>
    /// Returns the row so that the caller can append its control. The text lines grow and so push
    /// that control to the far end.
    /// </summary>
    static RectTransform Setting(IElement page, string icon, string title, string explanation)
    {
        var row = page.Row(20, new Insets(10, 0, 0, 0)).Sized(0, 72);
        row.Icon(icon, 28, Palette.TextMid);
        TwoLines(row, title, explanation);
        return row;
    }

    /// <summary>
    /// Hands back both texts for callers that change them later: the toast keeps the second, the
    /// friend rows keep both, and Setting needs neither.
    /// </summary>
    static (Text First, Text Second) TwoLines(IElement row, string first, string second)
    {
        var lines = row.Column().Grow();
        var upper = lines.Label(first, TextStyle.Row with { LineHeight = 1.3f });
        return (upper, lines.Label(second, TextStyle.Body, Palette.TextMid).Shortened());
    }

    /// <summary>
    /// The parts of one reusable row. The index can be set because Show assigns the row to a new
    /// friend each time it fills it.
    /// </summary>
    sealed record FriendRow(RectTransform RectTransform, Toggle Row, Text Name, Text State, Shape Light) : IElement
    {
        public int Index { get; set; }
    }
}
