using Engine.Content;
using Talvik.Host;
using Talvik.Inventory;

namespace Tours;

/// <summary>A walk by clicks through some screens, in all of their states. It begins in the courtyard of a new game.</summary>
/// <param name="look">Is told the name of each stop, right after the click that leads there. It lets the screen come to rest.</param>
public abstract class Tour(WindowlessGame game, Action<string> look)
{
    /// <summary>Seconds after which every screen is at rest.</summary>
    public const float RestTime = 1.4f;

    /// <summary>Begins the names of stops that show a screen once more with other words.</summary>
    public const string VariantPrefix = "each-";

    public static readonly IReadOnlyDictionary<string, Func<WindowlessGame, Action<string>, Tour>> All =
        new Dictionary<string, Func<WindowlessGame, Action<string>, Tour>>
        {
            ["college"] = static (game, look) => new CollegeTour(game, look),
            ["realms"] = static (game, look) => new RealmsTour(game, look),
            ["run"] = static (game, look) => new RunTour(game, look),
            ["shops"] = static (game, look) => new ShopsTour(game, look),
            ["story"] = static (game, look) => new StoryTour(game, look),
        };

    protected WindowlessGame Game => game;

    public abstract void Walk();

    protected void Look(string stop) => look(stop);

    /// <summary>Clicks, and stops at what opens.</summary>
    protected void Look(string stop, string button)
    {
        game.Ui.Click(button);
        look(stop);
    }

    protected void LookAtVariant(string screen, Asset shown) => look($"{VariantPrefix}{screen}-{Path.GetFileName(shown.AssetName)}");

    protected List<T> Every<T>() where T : Asset => [.. game.Assets.All<T>().OrderBy(static asset => asset.AssetName)];

    /// <summary>Clicks one after the other, without stopping.</summary>
    protected void Pass(params string[] buttons)
    {
        foreach (string button in buttons)
        {
            game.Ui.Click(button);
            game.For(0.35f);
        }
    }

    protected void Give(int count, params string[] items)
    {
        foreach (string item in items)
        {
            var quantity = new InventoryItemQuantity(game.Asset<InventoryItemDefinition>("items/" + item), count);
            game.Service<InventoryService>().AddItem(quantity, updateSave: false);
        }
    }
}
