/*
 * Builds a naval battle screen on two canvases and drives it from made-up values. The constructor
 * makes the canvases, then calls the Build methods, which lay out their widgets once and add
 * closures to _Motions for the parts that move. Show passes one moment in seconds to those
 * closures in the order they were added. Their figures come from the periodic helpers Around, Left
 * and Health, so a given moment gives the same picture. The helm is the exception: it adds up key
 * input and the frame's time step, so its state depends on the calls before.
 */
using Quill.Toolbox;
using Vantor.Interface;
using Zeph.Hud.Widgets;
using Side = Zeph.Hud.Widgets.Side;

namespace Zeph.Gallery.Interface;

/// <summary>A full battle screen whose every figure moves, with made-up values. The frame's bench times it too.</summary>
sealed class SampleHud
{
    /// <summary>
    /// The position here is also the dial's index in BuildWeapons, where index 1, the torpedo, has
    /// its own reload time. Lights and ammunition stay as given; the motion copies a face and
    /// changes only its progress and seconds left.
    /// </summary>
    static readonly WeaponFace[] _Weapons =
    [
        new("mine", WeaponLight.Ready, Ammunition: 6), new("torpedo", WeaponLight.Reloading),
        new("guided_torpedo", WeaponLight.OutOfRange, Ammunition: 8),
        new("rocket", WeaponLight.Ready, Ammunition: 24, Loaded: 3, Magazine: 4),
        new("heavy_rocket", WeaponLight.Reloading, Ammunition: 2), new("aa_missile", WeaponLight.Empty, Ammunition: 0),
    ];

    readonly Canvas _Screen;

    /// <summary>Each moves one group to a moment, in seconds.</summary>
    readonly List<Action<float>> _Motions = [];

    /// <summary>
    /// The canvases must exist before the Build methods run, since those put their widgets on
    /// _Screen and capture it in their motions.
    /// </summary>
    public SampleHud(SceneObject? parent)
    {
        var backdrop = Ui.Screen("Sea marks", parent: parent);
        backdrop.EdgeShade(Anchor.Top, 190, 0.48f);
        backdrop.EdgeShade(Anchor.Bottom, 300, 0.55f);
        Marks = backdrop.Box("marks").Stretch();
        _Screen = Ui.Screen("Battle", order: 1, parent).With(screen => screen.MaxWidth = HudKit.WidestCanvas);
        // This is set on the app's interface, so it reaches beyond this canvas.
        _Screen.App.Interface.Focus.Navigates = false;
        BuildSight();
        BuildTop();
        BuildRecord();
        BuildChart();
        BuildHelm();
        BuildShip();
        BuildWeapons();
    }

    /// <summary>The layer for what follows ships.</summary>
    public RectTransform Marks { get; }

    /// <summary>
    /// Takes an absolute moment, not a step. Calling it twice in one frame repeats the same
    /// figures, except at the helm, which would move by two steps.
    /// </summary>
    public void Show(float seconds)
    {
        foreach (var motion in _Motions)
            motion(seconds);
    }

    /// <summary>Swings around a value, which it has two seconds into the scene.</summary>
    static float Around(float value, float swing, float seconds, float period = 9) =>
        value + swing * MathF.Sin((seconds - 2) * MathF.Tau / period);

    /// <summary>
    /// Seconds left on a countdown that starts over at its full length. Left(7.5, 9, t) gives 5.5
    /// at two seconds, reaches 0 at 7.5, and at 8 wraps from -0.5 to 8.5.
    /// </summary>
    static float Left(float atStart, float of, float seconds) => Maths.Repeat(atStart - seconds, of);

    void BuildSight()
    {
        var sight = new GunSight(_Screen, "Time of flight").At(Anchor.Center, 0, 20);
        _Motions.Add(t =>
        {
            // Swings between 5.8 and 11.0 km, so it crosses the 10.4 km limit and shows both
            // captions. Beyond the limit the share passed on is above 1, up to about 1.06.
            float range = Around(8.4f, 2.6f, t, 14);
            sight.ShowRange(range / 10.4f, $"{range:0.0}", "km", range > 10.4f ? "Out of range" : "In range");
            // Flight takes 1.5 s for each km. At two seconds the range is 8.4 km, which gives 12.6
            // s and a share of 0.5.
            sight.ShowFlight(range / 16.8f, $"{range * 1.5f:0.0}", "s");
            // Rounded up, so the count shows 0 only at the very end: 5.5 s left reads as 6 s.
            sight.ShowThreat(Around(-90, 12, t), $"{MathF.Ceiling(Left(7.5f, 9, t))} s");
        });

        var contact = _Screen.Plate(Palette.Ink900.WithAlpha(0.84f), Contour.Round).At(Anchor.Right, 44, 16).Sized(0, 38)
            .AsRow(7, new Insets(12, 0));
        contact.Icon("submarine", 22, Palette.Enemy);
        contact.Label("2.3 km");
        contact.Icon("triangle", 26, Palette.Enemy).At(Anchor.Right, -16, 0, Anchor.Center).Turned(90);
    }

    void BuildTop()
    {
        var teams = new TeamStrip(_Screen, "afloat").At(Anchor.Top, 0, 10);
        var own = teams.Add("submarine", Side.Self);
        // With the player's own ship, four of these five are above zero hull, and so are four of
        // the five enemies. The two fours passed to teams.Show repeat that count by hand, so
        // change them together with these hulls.
        foreach (var (icon, hull) in new[] { ("frigate", 0.86f), ("carrier", 1), ("destroyer", 0.31f), ("cruiser", 0) })
            teams.Add(icon, Side.Ally).ShowHull(hull);
        var enemies = new[] { ("destroyer", 0.38f), ("cruiser", 0.52f), ("carrier", 0.95f), ("submarine", 0.8f), ("frigate", 0) };
        foreach (var (icon, hull) in enemies)
            teams.Add(icon, Side.Enemy).ShowHull(hull);

        var compass = CompassStrip.Build(_Screen);
        compass.Frame.At(Anchor.Top, 0, 84);
        compass.ShowContacts([(42.6f, Side.Enemy), (26, Side.Enemy), (12, Side.Ally), (80, Side.Enemy)]);
        var warnings = _Screen.Row(12).At(Anchor.Top, 0, 160);
        warnings.Warning("detected", "Detected");
        warnings.Warning("missile_alert", "Missile, port side", urgent: true);
        _Motions.Add(t =>
        {
            teams.Show(TimeSpan.FromSeconds(Left(464.5f, 600, t)), 4, 4);
            // Asked again at each call, so a change in the canvas's width is followed.
            teams.IsNarrow = HudKit.IsNarrow(_Screen);
            // The same Health that BuildShip shows on the hull plate, here as a share of 8200, so
            // the strip and the plate agree. At two seconds it is 6120, or about 0.75.
            own.ShowHull(Health(t) / 8200);
            // BuildChart turns the chart's view by the same expression. Change both, or the
            // compass and the chart will point different ways.
            compass.Heading = Around(42, 50, t, 30);
        });
    }

    void BuildRecord()
    {
        var buttons = _Screen.Row(10, across: Align.Start).At(Anchor.TopLeft, 40, 24);
        buttons.IconButton("menu").WithKey("Esc");
        buttons.IconButton("chat").WithKey("Enter").Badge(2);
        buttons.IconButton("hide_hud").WithKey("H");
        buttons.Row(padding: new Insets(4, 6)).SeaLabel("<color=good><icon=connection></color> 34 ms", TextStyle.SmallLabel);

        var record = _Screen.Column(across: Align.Start).At(Anchor.TopLeft, 40, 130);
        record.SeaLabel("Damage");
        // Figures of equal width keep the number from jittering while it climbs.
        var damage = record.SeaLabel("", TextStyle.Headline with { Tabular = true });
        var counters = record.Row(-2, new Insets(0, 7, 0, 16));
        foreach (var (icon, count, color) in new[]
                 {
                     ("damage", 14, Palette.TextHi), ("fire", 2, Palette.Warn), ("flooding", 1, Palette.Info), ("plane", 3, Palette.TextHi),
                     ("destroyed", 1, Palette.Signal),
                 })
            counters.Counter(icon, color).Value = $"{count}";

        var ribbons = record.Column(6, across: Align.Start);
        ribbons.Ribbon("destroyed", "Ship sunk", "Dauntless", great: true);
        ribbons.Ribbon("fire", "Fire started", "+320");
        // Climbs by 60 a second without wrapping: 18,420 at two seconds.
        _Motions.Add(t => damage.Value = (18_300 + 60 * t).ToWholeString());
    }

    void BuildChart()
    {
        // Each island is a flat run of x, y pairs on a square of 288 units, with y counted
        // downwards. An odd number of values would leave a last chunk of one, and reading point[1]
        // would throw.
        float[][] islands =
        [
            [30, 60, 74, 34, 104, 58, 86, 92, 48, 96], [206, 36, 250, 44, 262, 84, 226, 90, 200, 64],
            [122, 88, 158, 80, 170, 104, 140, 118],
            [18, 196, 52, 184, 70, 214, 40, 238],
        ];
        var coasts = islands.Select(island => island.Chunk(2).Select(point => OnChart(point[0], point[1])).ToArray()).ToList();
        var chart = new SeaChart(_Screen, coasts, "6 km").At(Anchor.TopRight, 40, 24);
        chart.KeyCap("M").At(Anchor.BottomLeft, 7, 6);
        _Motions.Add(t =>
        {
            // The two swings are opposite, so the ship moves along a diagonal: x grows while y
            // shrinks, which is up and to the right on the chart.
            var own = OnChart(Around(142, 14, t, 40), Around(204, -14, t, 40));
            chart.ShowView(own, Around(42, 50, t, 30), 46, 0.32f, 0.195f);
            chart.ShowShips(
            [
                new(OnChart(108, 176), Around(20, 30, t, 20), Side.Ally), new(OnChart(64, 250), 70, Side.Ally),
                new(OnChart(206, 244), 350, Side.Ally),
                new(OnChart(206, Around(136, 10, t, 25)), 210, Side.Enemy), new(OnChart(186, 70), 160, Side.Enemy),
                new(OnChart(256, 112), 250, Side.Enemy), new(OnChart(100, 116), 140, Side.Enemy, LastSeen: true), new(own, 42, Side.Self),
            ]);
        });

        // The toggle group is both the parent of the three buttons and the group they join; the
        // first starts switched on.
        var groups = _Screen.Row(8).At(Anchor.TopRight, 40, 326).Add(new ToggleGroup());
        groups.ControlGroup(groups, "submarine").WithKey("F1").IsOn = true;
        groups.ControlGroup(groups, "drone", "3/4").WithKey("F2");
        groups.ControlGroup(groups, "kamikaze_drone", "2/2").WithKey("F3");

        // Turns chart units into shares of the chart and flips y, so that 0 is the bottom edge.
        // The point (142, 204) becomes about (0.49, 0.29).
        static Vector2 OnChart(float x, float y) => new(x / 288, 1 - y / 288);
    }

    void BuildHelm()
    {
        var helm = _Screen.Box("helm").At(Anchor.BottomLeft, 40, 20).Sized(292, 368);
        helm.HoldButton("chevron_left", "<Keyboard>/a").At(Anchor.Left, 0, 18).WithKey("A");
        helm.HoldButton("chevron_right", "<Keyboard>/d").At(Anchor.Right, 0, 18).WithKey("D");
        var engine = new EngineTelegraph(helm, ["Full", "Half", "Stop", "Back"], stopIndex: 2, "knots").At(Anchor.Top, 0, 12).WithKey("S");
        engine.KeyCap("W").At(Anchor.Top, 0, -2, Anchor.Center);
        // Orders are indices from the top: 0 is full ahead, 2 stop and 3 back. Ahead therefore
        // lowers the index and Astern raises it, each held within 0 to 3; a longer list of orders
        // needs a new upper bound.
        engine.Orders.Chosen = 0;
        engine.Ahead.Clicked += () => engine.Orders.Chosen = Math.Max(0, engine.Orders.Chosen - 1);
        engine.Astern.Clicked += () => engine.Orders.Chosen = Math.Min(3, engine.Orders.Chosen + 1);
        var rudder = new RudderScale(helm, "Rudder").At(Anchor.Bottom, 0, 11);

        // Kept between calls by the closure below, which moves them on from their last values.
        float speed = 0.64f, laid = 0.55f;
        var app = _Screen.App;
        _Motions.Add(_ =>
        {
            // Holding both keys gives 0. The rudder then stays where it was laid, as nothing
            // brings it back to the middle.
            float steering = app.Input["<Keyboard>/d"].Value.X - app.Input["<Keyboard>/a"].Value.X;
            // Orders 0 to 3 aim at 1, 0.5, 0 and -0.5 of full speed. The speed nears its aim by
            // 0.05 a second, so the start from 0.64 to full takes 7.2 s.
            speed = Maths.MoveTowards(speed, 1 - 0.5f * engine.Orders.Chosen, 0.05f * app.Clock.DeltaTime);
            laid = Maths.Clamp(laid + steering * app.Clock.DeltaTime, -1, 1);
            engine.ShowSpeed(speed, speed * 28.9f);
            rudder.Show(laid);
        });
    }

    /// <summary>
    /// Falls by 680 every three seconds, from 6800 to 1360 in nine levels, then starts over after
    /// 27 s. The shift of 1.3 puts the first drop at 1.7 s, so two seconds into the scene it is
    /// 6120.
    /// </summary>
    static float Health(float seconds) => 6800 - 680 * MathF.Floor(Maths.Repeat(seconds + 1.3f, 27) / 3);

    void BuildShip()
    {
        var row = _Screen.Row(12).At(Anchor.Bottom, -62, 26);
        var dive = row.HudPlate(14).Sized(84, 108).AsColumn(2, new Insets(0, 14, 0, 0), across: Align.Center);
        dive.Icon("dive", 44);
        dive.Label("Dive");
        dive.AsHudButton().KeyCap("C").At(Anchor.Bottom, 0, -5);
        var hull = new HullPlate(row, "submarine", "Nightjar");
        hull.Marks.Icon("rank_2", 18, Palette.Signal);
        hull.Marks.Icon("speed", 19, Palette.Good);
        hull.Marks.Icon("damage", 19, Palette.Good);

        var effects = hull.Row(8).At(Anchor.TopLeft, 0, -12, Anchor.BottomLeft);
        Bar[] chips = [effects.StatusChip("fire", Palette.Warn, 2), effects.StatusChip("flooding", Palette.Info),
            effects.StatusChip("marked", Palette.Enemy)];
        var abilities = hull.Row(12);
        AbilityTile[] tiles = [new(abilities, "repair", 3, "Q"), new(abilities, "smoke", 3, "E"), new(abilities, "sonar", 3, "F")];
        // Set once, as this tile has no countdown; the motion below updates only the other two.
        tiles[0].Show(AbilityLight.Advised, 2);
        _Motions.Add(t =>
        {
            bool narrow = HudKit.IsNarrow(_Screen);
            // Placed anew at each call, because the abilities hang from another corner of the hull
            // plate when the canvas is narrow.
            abilities.At(Anchor.TopRight, narrow ? 6 : -22, narrow ? -30 : 0, narrow ? Anchor.BottomRight : Anchor.TopLeft);
            hull.ShowHull(Health(t), 8200);
            hull.ShowOxygen(Left(39.2f, 60, t) / 60, Left(39.2f, 60, t));
            for (int i = 0; i < chips.Length; i++)
                chips[i].Value = Left(16 - 5 * i, 20, t) / 20;
            tiles[1].Show(AbilityLight.CoolingDown, 1, Left(19.9f, 40, t) / 40, Left(19.9f, 40, t));
            tiles[2].Show(AbilityLight.Working, 3, Left(8.9f, 10, t) / 10, Left(8.9f, 10, t));
        });
    }

    void BuildWeapons()
    {
        var tools = _Screen.Row(12).At(Anchor.BottomRight, 42, 442);
        foreach (var (icon, key) in new[] { ("firing_arc", "X"), ("reload", "R"), ("zoom", "Z") })
            tools.IconButton(icon, round: true).WithKey(key);

        var hub = _Screen.Box("weapons").At(Anchor.BottomRight, 152, 160);
        var fire = new FireDial(hub, "<Keyboard>/space", "Space");
        // Shared by the click handlers, which write it, and the motion, which reads it: a click
        // shows at the next call of Show. It starts on the rocket, whose light is Ready.
        int chosen = 3;
        var dials = _Weapons.Select((_, index) => new WeaponDial(hub, $"{index + 1}")).ToArray();
        foreach (var (index, dial) in dials.Index())
        {
            dial.RectTransform.AnchoredPosition = WeaponDial.PlaceAroundFire(index);
            // The index belongs to one pass of the loop, so each handler keeps its own.
            dial.Button.Clicked += () => chosen = index;
        }

        _Motions.Add(t =>
        {
            for (int i = 0; i < dials.Length; i++)
            {
                // The torpedo reloads in 12.6 s, the others in 41 s. At two seconds the torpedo
                // has 4.8 s left, which makes its progress about 0.62.
                float reload = i == 1 ? 12.6f : 41, left = Left(i == 1 ? 6.8f : 33, reload, t);
                var face = _Weapons[i] with { Progress = 1 - left / reload, SecondsLeft = left };
                dials[i].Show(face, i == chosen);
                // The fire dial repeats the chosen weapon's face, so it is updated inside the
                // loop, where that face is at hand. Lights without a caption of their own show the
                // name of the enum value, such as Reloading.
                if (i == chosen)
                    fire.Show(face,
                        face.Light switch { WeaponLight.Ready => "Fire", WeaponLight.OutOfRange => "Too far", var light => $"{light}" });
            }
        });
    }
}
