using Engine.Diagnostics;
using Engine.Loop;
using R3;
using Talvik.Config;
using Talvik.Files;
using Talvik.Saves;
using Talvik.Time;

namespace SaveTorture;

/// <summary>A game that does nothing but save, as fast as it can, and tells what it has loaded and saved.</summary>
internal static class SavingGame
{
    /// <summary>More would only fill the memory.</summary>
    private const int MostUnderWay = 4;

    public static void Play(string folder)
    {
        Log.Written += static entry => Tell($"{Torture.Trouble} {entry.Text}");
        var loop = new GameLoop(DateTime.UtcNow);
        LocalFileHandler.InternalStorage = folder;
        var saves = new SaveService(new LocalFileHandler(new JSONService()), new TimeService(new ConfigService(new DefaultConfig())));
        var progress = new Progress();
        saves.Initialise([progress, new Echo(progress)]);
        int underWay = MostUnderWay;
        saves.Load().Subscribe(_ =>
        {
            Tell($"{Torture.Loaded} {progress.Step}");
            underWay = 0;
        });
        while (true) // until somebody kills it
        {
            if (underWay < MostUnderWay)
            {
                int step = ++progress.Step;
                underWay++;
                saves.Save().Subscribe(_ =>
                {
                    underWay--;
                    Tell($"{Torture.Saved} {step}");
                });
            }
            loop.Step(0.01f);
        }
    }

    /// <summary>In one piece: whoever listens knows only whole lines.</summary>
    private static void Tell(string line) => Console.Out.WriteLine(line);
}
