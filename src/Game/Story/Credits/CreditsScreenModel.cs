/*
 * Pairs a title with its dismissal callback; equality compares both.
 */
namespace Talvik.Credits;

public sealed record CreditsScreenModel(string Title, Action DismissClicked);
