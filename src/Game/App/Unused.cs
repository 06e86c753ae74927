using System.Text.Json;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial class AudioController
{
    public void Play(AudioName name, MyAudioPlayType mode) => Play(GetAudioClip(name), mode, DefaultSFXValue);
    public void PlayShort(AudioName name) => Play(name, MyAudioPlayType.Multiple);
    public void PlaySFX(UIAudioClipEnum clip, float volume = -1) => Play(GetAudioClip(clip), MyAudioPlayType.Single, volume);
    public void PlaySFX(GameplayAudioClipEnum clip, float volume = -1) => Play(GetAudioClip(clip), MyAudioPlayType.Single, volume);
    public void StopAllSound() => effects.Stop(null, fade: 0);

    public void ClearSong()
    {
        song = null;
        StopSong(fastStop: true);
    }

    /// <summary>Mutes the effects, which continue silently.</summary>
    public void PauseSfx(bool isPaused)
    {
        isSfxPaused = isPaused;
        SoundVolumeChanged();
    }

    public void SubToSFXToggle(SFXToggle hear) => SFXToggleEvent += hear;
    public void UnsubToSFXToggle(SFXToggle hear) => SFXToggleEvent -= hear;
}

public sealed partial record LanguageCollection
{
    public bool HasLanguageSupport(string code) => LanguageList.Any(language => language.LanguageCode == code);
}

public sealed partial class LocalNotificationManager
{
    private int lastId = 1000;

    public void AssignNotActiveNotification(Words title, Words text, NotificationChannelId channel, DateTime fireTime)
    {
        if (IsUSerHaveNotificationOn()) RegisterNotification(++lastId, title, text, "rewards/Coin", channel, fireTime);
    }

    public void ClearAllRegisteredNotifications()
    {
        foreach (var id in registered.Keys.ToList()) DeleteNotification(id);
    }

    /// <summary>Stops showing the channel's reminders for the rest of this run.</summary>
    public void ClearNotificationChannel(NotificationChannelId channel) => channels.Remove(channel);
}

public sealed partial class LocalizationManager
{
    public List<string> GetLanguageCodes() => GetLanguages().ConvertAll(language => language.LanguageCode);

    /// <param name="replacementList">Names and values in turn. A value that is a key is translated too.</param>
    public string GetLocalizedString(string key, params string[] replacementList) =>
        CheckLocalizationParameters(labelTexts, key, replacementList);

    public string GetLocalizedValue(string code, string key, params string[] replacementList) =>
        CheckLocalizationParameters(new(TableOf(code), game.Log), key, replacementList);

    /// <summary>The text in every language that has its own translation, by language code.</summary>
    public Dictionary<string, string> GetLocalizedStrings(string key, params string[] replacementList) => GetLanguageCodes()
        .Where(code => GetTranslation(code)!.KeyValueList.ContainsKey(key))
        .ToDictionary(code => code, code => GetLocalizedValue(code, key, replacementList));

    /// <summary>Translates an English text into the language at an index. Empty if there is no translation.</summary>
    public string LoadFromXmlFromMultiLanguage(string english, int index)
    {
        var key = GetTranslation(DefaultLanguageCode)?.KeyValueList.FirstOrDefault(entry => entry.Value == english).Key;
        return GetTranslation(languageCollection.CodeAt(index) ?? "")?.KeyValueList.GetValueOrDefault(key ?? "") ?? "";
    }

    private static string CheckLocalizationParameters(Texts texts, string key, string[] replacementList)
    {
        if (!texts.Has(key)) return key;
        var values = replacementList.Chunk(2).Select(pair =>
            (pair[0], (object)(pair is [_, var value] ? CheckLocalizationParameters(texts, value, []) : "")));
        return texts[key, [.. values]];
    }
}

public sealed partial class MoreAppsList
{
    /// <summary>Writes the list in the format of its file, with the entries that were understood.</summary>
    public string SetDataToJson()
    {
        var text = JsonSerializer.Serialize((Sections ?? []).SelectMany(section => section.Apps));
        ui.Game.Log.Info(text);
        return text;
    }
}

public sealed partial class SceneController
{
    /// <summary>Opens a player's profile again, after a visit to that player's room.</summary>
    public void OpenAgainWithNewData<T>(Action<T> fill, double delay) where T : class => ui.Stage.Clocks.Real.After(
        delay, () => ui.PopupManager.WhichPopupOn(SelectPopup.AboutUserPopup, isOffOtherPopup: false, fill), Life);
}

public sealed partial class TopBarController
{
    /// <summary>While the bar is blocked, presses pass through it.</summary>
    public void TopInPutStatus(bool isBlocked) => IsSolid = !isBlocked;

    /// <summary>Shows a cross instead of the settings button, for a panel that opens below the bar.</summary>
    public void ShowCloseButton(Action close)
    {
        closeClickAction = close;
        settingBtn.IsVisible = false;
        closeBtn.IsVisible = true;
    }

    public void ShowSettingButton()
    {
        settingBtn.IsVisible = true;
        closeBtn.IsVisible = false;
    }
}

public sealed partial class UICanvasController
{
    public void EnableInput() => BlockInput(false);

    /// <summary>Hides the whole home screen while something covers it, or shows it again.</summary>
    public void SetMainCanvasState(bool isShown)
    {
        app.Game.Log.Debug($"SetMainCanvasState: {isShown}");
        IsVisible = isShown;
    }
}

public sealed partial class Vexo_LevelPlayInfoData
{
    /// <summary>The number of won levels. <see cref="TotalLevelsPlayed"/> counts no others.</summary>
    public int levelwin => TotalLevelsPlayed;

    /// <summary>The number of items that a challenge asks for.</summary>
    public static int GetTarget() => 3;
}

public sealed partial class Vexo_LevelSceneStartAnimationPlayerSystem
{
    public bool CanPlayAnimations() => Due().Any();
}
