using Engine.Diagnostics;
using Engine.Figures.Light;
using Engine.Figures.Recipes;

namespace Engine.Figures.Store;

/// <summary>Makes finished figures out of recipes: solids, baked light, packing.</summary>
public sealed class FigureWorkshop(RecipeBook book, FigureProfile profile)
{
    /// <summary>How far away things darken each other. A room may have its own, as `info reach=`.</summary>
    private const float FigureReach = 0.7f, RoomReach = 1.5f;

    public PackedFigure Build(FigureRequest request)
    {
        var builder = new RecipeBuilder(book, request.Detail);
        var figure = builder.Build(request.Name);
        foreach (var mistake in builder.Mistakes) Log.Warning(mistake.ToString());

        var rays = new RayTree(figure);
        float reach = figure.Info.TryGetValue("reach", out string? own) ? Numbers.Parse(own) : request.IsRoom ? RoomReach : FigureReach;
        Openness.Bake(figure, rays, reach, onGround: !request.IsRoom);
        if (request.TowardsSun is { } sun) RoomLight.Bake(figure, rays, sun);
        return FigurePacker.Pack(figure, profile, request.IsRoom);
    }
}
