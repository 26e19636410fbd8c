namespace Talvik.Analytics;

/// <summary>Tells what the player did last, for error reports.</summary>
public interface IBreadcrumbs
{
    string GetBreadcrumbs();
}
