/*
 * Answers logins from the player settings and title data from a folder of JSON files. The ticket
 * it hands out is a fixed text, and GetTitleData doesn't look at it. File reading is handed to the
 * game loop's Work.
 */
using System.Text;
using Engine.Diagnostics;
using Engine.Loop;
using Talvik.Files;

namespace Talvik.Backend;

/// <summary>
/// The service inside the game, for playing without a net. It knows one player, and its title data are files: the name is the key.
/// </summary>
public sealed class LocalBackend(PlayerSettings playerSettings, string titleDataFolder) : IBackend
{
    private const string AccountKey = "Talvik.LocalBackend.Account";

    public Task<BackendAnswer<LoginResult>> Login(LoginRequest request)
    {
        // Only the last device id is kept, so going from A to B and back to A counts as new each
        // time.
        bool isNew = playerSettings.GetString(AccountKey) != request.DeviceId;
        if (isNew) playerSettings.SetString(AccountKey, request.DeviceId);
        return Task.FromResult<BackendAnswer<LoginResult>>(new LoginResult("local", isNew));
    }

    public Task<BackendAnswer<Dictionary<string, string>>> GetTitleData(string sessionTicket) => GameLoop.Current.Work(ReadFiles);

    private BackendAnswer<Dictionary<string, string>> ReadFiles()
    {
        var titleData = new Dictionary<string, string>();
        // A missing folder is no error and gives an empty dictionary.
        if (!Directory.Exists(titleDataFolder)) return titleData;
        foreach (string file in Directory.EnumerateFiles(titleDataFolder, "*.json"))
        {
            try
            {
                // A file "shop.json" is stored under "shop". Its text isn't parsed here, and a
                // null from Read becomes an empty text under that key.
                titleData[Path.GetFileNameWithoutExtension(file)] = Encoding.UTF8.GetString(SafeFile.Read(file) ?? []);
            }
            catch (Exception exception) when (exception is IOException or InvalidDataException or UnauthorizedAccessException)
            {
                // An unreadable file costs only its own key, and the loop goes on.
                Log.Warning($"The title data '{file}' are left out, {exception.Message}");
            }
        }
        return titleData;
    }
}
