using Engine.Content;
using Engine.Sound;
using Engine.Sound.Recipes;

namespace Talvik.Audio;

/// <summary>Loads the sound recipes as content: their clips, and for each a definition that plays its takes.</summary>
public sealed class SoundDefinitions(SoundBook recipes, SoundLibrary sounds) : IContentFormat
{
    private const string Folder = "audio/", RecipeFolder = "sounds/", MusicGroup = "music";

    private readonly IContentFormat _clips = sounds;

    public bool Reads(string path) => _clips.Reads(path);

    public void Read(ContentFile file)
    {
        _clips.Read(file);
        foreach (var (name, recipe) in recipes.Effects)
            if (IsIn(file, name)) file.Add(Folder + name, Define(name, recipe));
        foreach (var (name, piece) in recipes.Pieces)
            if (IsIn(file, name)) file.Add(Folder + name, Define(name, piece));
    }

    private bool IsIn(ContentFile file, string name) => file.Path == RecipeFolder + recipes.FileOf(name);

    private AudioDefinition Define(string name, SoundRecipe recipe) => new()
    {
        Output = recipe.Group,
        Loop = recipe.Loop > 0,
        Priority = recipe.Priority ?? recipes.Groups[recipe.Group].Priority,
        Volume = ToVector(recipe.Volume),
        Pitch = ToVector(recipe.Pitch),
        SpacialBlend = recipe.IsPlaced ? 1 : 0,
        AudioClips = [.. sounds.GetTakes(name)],
    };

    private AudioDefinition Define(string name, Piece piece) => new()
    {
        Output = MusicGroup,
        Loop = piece.Loop,
        Priority = recipes.Groups[MusicGroup].Priority,
        AudioClips = [sounds.Get(name)],
    };

    private static Vector2 ToVector(FromTo range) => new(range.From, range.To);
}
