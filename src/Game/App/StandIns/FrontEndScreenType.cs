namespace Talvik.UI;

// STAND-IN: the screens between runs, as their navigation defines them
public enum FrontEndScreenType { None, Shop, Hub, Dungeons, Collection, DailyChallenge }
