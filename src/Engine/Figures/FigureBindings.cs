using Engine.Figures.Motion;
using Engine.Figures.Recipes;
using Engine.Figures.Store;
using Engine.Injection;

namespace Engine.Figures;

/// <summary>Everything that models and animators need, save the stage that they stand on.</summary>
public static class FigureBindings
{
    /// <param name="recipes">Folder of the recipes.</param>
    /// <param name="profile">Without one no figure is built: the game goes on unseen.</param>
    /// <param name="cache">Folder that keeps built figures for the next run.</param>
    public static void AddFigures(this Bindings bindings, RecipeBook recipes, FigureProfile? profile, string? cache = null)
    {
        bindings.Value(recipes);
        bindings.Single<RecipeInfo>();
        bindings.Single<MoveBook>();
        bindings.Single<FigureSteps>();
        if (profile != null) bindings.Made(container => new FigureStore(container.Resolve<RecipeBook>(), profile, cache));
    }
}
