/*
 * Turns each sound recipe and music piece into an AudioDefinition asset under "audio/". Read first
 * lets the library parse the file, because both loops take their names from the recipes the
 * library then holds. Effects get their settings from the recipe, pieces from the music group.
 */
using Engine.Content;
using Engine.Sound;
using Engine.Sound.Recipes;

namespace Talvik.Audio;

/// <summary>Loads the sound recipes as content: their clips, and for each a definition that plays its takes.</summary>
public static class SoundDefinitions
{
    private const string Folder = "audio/", RecipeFolder = "sounds/", MusicGroup = "music";

    public static void Read(ContentFile file, SoundLibrary sounds)
    {
        ((IContentFormat)sounds).Read(file);
        foreach (var (name, recipe) in sounds.Recipes.Effects)
            if (IsInFile(name)) file.Add(Folder + name, Define(name, recipe, sounds));
        foreach (var (name, piece) in sounds.Recipes.Pieces)
            if (IsInFile(name)) file.Add(Folder + name, Define(name, piece, sounds));

        // Keeps names that come from other recipe files out, so that reading one file adds its own
        // definitions only.
        bool IsInFile(string name) => file.Path == RecipeFolder + sounds.Recipes.FileOf(name);
    }

    /// <summary>
    /// The recipe's own priority wins, even when it is 0; only null falls back to its group's.
    /// </summary>
    private static AudioDefinition Define(string name, SoundRecipe recipe, SoundLibrary sounds) => new()
    {
        Output = recipe.Group,
        Loop = recipe.Loop > 0,
        Priority = recipe.Priority ?? sounds.Recipes.Groups[recipe.Group].Priority,
        Volume = ToVector(recipe.Volume),
        Pitch = ToVector(recipe.Pitch),
        SpacialBlend = recipe.IsPlaced ? 1 : 0,
        AudioClips = [.. sounds.GetTakes(name)],
    };

    private static AudioDefinition Define(string name, Piece piece, SoundLibrary sounds) => new()
    {
        Output = MusicGroup,
        Priority = sounds.Recipes.Groups[MusicGroup].Priority,
        AudioClips = [sounds.Get(name)],
    };

    private static Vector2 ToVector(FromTo range) => new(range.From, range.To);
}
