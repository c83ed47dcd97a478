using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Models;
using Zeph.Models.Shapes;

namespace Zeph.Gallery.Models;

[GalleryScene("classes", "one ship of each class, under way")]
sealed class ClassesScene : SeaScene
{
    const float Heading = -104, Speed = 3;

    static readonly (string Name, float X, float Z)[] _Fleet =
    [
        ("skimmard", -15, -19), ("alcyrane", -1, -20.5f), ("khelmarrow", 15, -15.5f), ("tarrick", -11.5f, -8), ("sorvennar", 13, -3.5f),
        ("drakmoor", -12, 4), ("farrowmar", 18, 11), ("aurevanne", -8, 21),
    ];

    Transform _Camera = null!;

    protected override void OnCreated()
    {
        _Camera = Open(new Vector3(0, 30, -68), new Vector3(0, 0, -3), 26).Transform;
        foreach (var (name, x, z) in _Fleet)
            Launch(ShipRoster.Require(name), new Vector3(x, 0, z), Heading, Speed);
    }

    protected override void OnFrame() => _Camera.Position += Rotations.Euler(0, Heading, 0).Forward() * Speed * App.Clock.DeltaTime;
}

[GalleryScene("ships", "the whole roster at anchor")]
sealed class RosterScene : SeaScene
{
    const int Columns = 5;

    protected override void OnCreated()
    {
        Open(new Vector3(0, 58, -100), new Vector3(0, 0, -4), 33);
        foreach (var (index, ship) in ItemCatalogue.Shipped.All<ShipItem>().OrderBy(ship => ship.Model.Length).Index())
        {
            // The largest is alone in the last row, in the middle.
            int row = index / Columns, column = (index + (row == Columns ? 2 : 0)) % Columns;
            Launch(ship, new Vector3((column - 2) * (16 + 3.2f * row), 0, row * (12 + row * 0.8f) - 34), -122, 0);
        }
    }
}

[GalleryScene("ship", "ships from close by: --item NAME[,NAME...], --heading DEGREES, --scorch 0..1, --pennant 1..99 for the first")]
sealed class ShipScene : SeaScene
{
    protected override void OnCreated()
    {
        var ships = (Option("--item") ?? "tarrick").Split(',').Select(ShipRoster.Require).ToList();
        float length = ships.Max(ship => ship.Model.Length), columns = MathF.Ceiling(MathF.Sqrt(ships.Count));
        Open(new Vector3(0, 0.34f + 0.1f * columns, -1.45f) * length * columns, Vector3.UnitY * length * 0.06f, 25 - columns);
        foreach (var (index, item) in ships.Index())
        {
            var cell = new Vector2(index % columns, MathF.Floor(index / columns)) - new Vector2(columns - 1) / 2;
            var place = (cell * length * new Vector2(1, 1.1f)).AtHeight(0);
            var ship = Launch(item, place, App.Options.CommandLine.Number<float>("--heading") ?? -122, 0);
            Scorch(ship, App.Options.CommandLine.Number<float>("--scorch") ?? 0);
            ship.Body.Pennant = App.Options.CommandLine.Number<int>("--pennant") + index ?? 0;
        }
    }
}

[GalleryScene("stand-ins", "what ships and units look like until their models are ready")]
sealed class StandInsScene : SeaScene
{
    const int Columns = 9;
    const float Gap = 14;

    protected override void OnCreated()
    {
        Open(new Vector3(0, 52, -95), Vector3.Zero, 36);
        var pawns = ItemCatalogue.Shipped.All<PawnItem>().Where(pawn => pawn is ShipItem or UnitItem { Body: not null });
        foreach (var (index, pawn) in pawns.Index())
        {
            var view = new SceneObject(pawn.Id, Object).Add(new ModelView { Source = () => ItemModels.StandInFor(pawn) });
            view.Transform.LocalPosition = new Vector3(index % Columns - (Columns - 1) / 2f, 0.1f, index / Columns - 2) * Gap;
            view.Transform.LocalEuler = new Vector3(0, -122, 0);
        }
    }
}

[GalleryScene("units", "aircraft, landing units, escorts and projectiles")]
sealed class UnitsScene : SeaScene
{
    protected override void OnCreated()
    {
        Open(new Vector3(0, 17, -30), new Vector3(0, 1, 0), 26);
        var shapes = ItemCatalogue.Shipped.All<UnitItem>().Select(unit => unit.Body?.Model).OfType<UnitShape>()
            .DistinctBy(shape => shape.Form);
        var rows = shapes.Append(new UnitShape(UnitForm.LandingCraft, 2.6f, 1)).OrderBy(shape => shape.Form)
            .GroupBy(RowOf);
        foreach (var row in rows)
        {
            foreach (var (index, shape) in row.Index())
            {
                float x = (index - (row.Count() - 1) / 2f) * (row.Key == 2 ? 7 : 3.3f);
                Put(ModelObjects.Unit(shape, Object), new Vector3(x, row.Key == 1 ? 2 : 0.1f, row.Key * row.Key * 3.4f - 5));
            }
        }

        foreach (var (index, form) in Enum.GetValues<ProjectileForm>().Index())
            Put(ModelObjects.Projectile(form, Object), new Vector3(index * 1.6f - 4.8f, 1.5f, -10));
    }

    static int RowOf(UnitShape shape) => shape switch
    {
        { IsAircraft: true } => 1,
        { IsEscort: true } => 2,
        _ => 0,
    };

    static void Put(ModelView view, Vector3 place) => view.Transform.SetPose(place, Rotations.Euler(0, -130, 0));
}

[GalleryScene("weapons", "every form of weapon, of an early and of a late tier, training to and fro")]
sealed class WeaponsScene : SeaScene
{
    readonly List<(WeaponModel Model, float Elevation)> _Weapons = [];

    protected override void OnCreated()
    {
        Open(new Vector3(0, 7, -13), new Vector3(0, 1, 0), 27);
        var forms = ItemCatalogue.Shipped.All<WeaponItem>().Select(weapon => weapon.Model).Where(look => look.Form != WeaponForm.Hidden)
            .GroupBy(look => look.Form).OrderBy(form => form.Key);
        var looks = forms.SelectMany(form => new[] { form.MinBy(look => look.Tier)!, form.MaxBy(look => look.Tier)! });
        foreach (var (index, look) in looks.Index())
        {
            var weapon = ModelObjects.Weapon(look, parent: Object);
            weapon.Transform.SetPose(new Vector3(index % 6 * 1.6f - 4, 1, 3.6f - index / 6 * 2.3f), Rotations.Euler(0, -140, 0));
            _Weapons.Add((weapon, WeaponRig.Of(look).RestElevation));
        }
    }

    protected override void OnFrame()
    {
        foreach (var (weapon, elevation) in _Weapons)
            weapon.Aim(50 * MathF.Sin((float)App.Clock.GameTime), elevation);
    }
}
