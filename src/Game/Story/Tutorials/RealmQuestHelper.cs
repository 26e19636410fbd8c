using Engine.Content;

namespace Talvik.Tutorials;

// STAND-IN: a helper as the tutorials define it
public sealed class RealmQuestHelper : Asset;
