using Engine.Sound.Recipes;

namespace Engine.Sound.Synthesis;

/// <summary>Renders every sound of a book of recipes. The same recipe gives the same sound everywhere.</summary>
public sealed class Synthesiser
{
    /// <summary>Raise this whenever a recipe comes to sound different: all sounds kept on disk are then rendered anew.</summary>
    private const int Version = 3;

    /// <summary>Place of the interface's sounds, behind the ambience under the very first screen.</summary>
    internal const int InterfaceEarly = 2;

    private readonly SoundBook _recipes;
    private readonly EffectRenderer _effects;
    private readonly PieceRenderer _pieces;

    public Synthesiser(SoundBook recipes)
    {
        _recipes = recipes;
        _effects = new EffectRenderer(recipes.Instruments);
        _pieces = new PieceRenderer(recipes.Instruments);
        Takes = [.. recipes.Effects.SelectMany(effect => TakesOf(effect.Key, effect.Value)),
            .. recipes.Pieces.Select(piece => TakeOf(piece.Key, piece.Value))];
    }

    public IReadOnlyList<Take> Takes { get; }

    /// <summary>Told about each part of a piece before it joins the mix, for measuring the balance.</summary>
    public Action<string, Waveform>? PartReady
    {
        set => _pieces.PartReady = value;
    }

    public Waveform Render(Take take) => _recipes.Effects.TryGetValue(take.Sound, out var effect)
        ? _effects.Render(take.Sound, effect, take.Number)
        : _pieces.Render(take.Sound, _recipes.Pieces[take.Sound]);

    /// <summary>All that a take is made of, as text: when it changes, the sound may.</summary>
    public string Source(Take take) => $"{Version}\n{take.Name}\n{_recipes.Source(take.Sound)}";

    private IEnumerable<Take> TakesOf(string name, SoundRecipe recipe)
    {
        float longest = _effects.LongestOf(recipe);
        for (int number = 0; number < recipe.Takes; number++)
        {
            yield return new Take(recipe.Takes > 1 ? $"{name}/{number + 1}" : name, name, number)
            {
                File = _recipes.FileOf(name),
                Loudness = recipe.LoudnessOf(number),
                Loops = recipe.Loop > 0,
                Channels = recipe.IsPlaced ? 1 : 2,
                Longest = longest,
                Ducks = recipe.Ducks,
                Early = recipe.Early ?? (recipe.Group == "interface" ? InterfaceEarly : null),
            };
        }
    }

    private Take TakeOf(string name, Piece piece) => new(name, name, 0)
    {
        File = _recipes.FileOf(name),
        Loudness = piece.Loudness,
        Loops = false,
        Channels = 2,
        Longest = PieceRenderer.LongestOf(piece),
        Ducks = piece.Ducks,
        Early = piece.Early,
    };
}
