using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Online;

namespace Dornapel.Game.App;

/// <summary>What the player can do with his account. One thing at a time, and each ends by saying how it went.</summary>
public sealed class CommonSigninManager
{
    public const string Google = "GOOGLE";
    public const string Apple = "APPLE";

    /// <summary>The picture that a player has to begin with.</summary>
    private const int FirstFace = 1;

    /// <summary>Longer than all the calls of one sync can take together.</summary>
    private const double LongestCover = 40;

    public bool IsBusy { get; private set; }

    /// <summary>The provider's page that has been opened for the sign-in under way.</summary>
    public Uri? Page { get; private set; }

    public Signal PageOpened { get; }

    /// <summary>The save that lies ready takes the place of a game that the player has deleted on another device.</summary>
    internal bool IsDeletedElsewhere { get; private set; }

    private GameRoot Game => app.Game;

    private Ui Ui => app.Ui;

    private SaveUserDataScript Save => Game.CloudSave;

    private string Host => Game.Cloud.HostName;

    private readonly GameApp app;
    private bool hasChosen;
    private bool isRestarting;

    /// <summary>The player, why he isn't signed in after all.</summary>
    private bool knowsWhy;

    public CommonSigninManager(GameApp app)
    {
        this.app = app;
        PageOpened = new(app.Game.Log, nameof(PageOpened));
        Game.Cloud.OpenBrowser = page => Game.Clocks.Mailbox.Post(() =>
        {
            Page = page;
            app.Links.Open(page);
            PageOpened.Raise();
        });
        Game.Cloud.DescribeOutcome = isDone => Ui.Texts[isDone ? "Account/PageDone" : "Account/PageFailed"].ToString();
        Game.Cloud.PlayerChanged += FollowSession;
        Game.Cloud.PlayerDeleted += FollowDeletion;
        FollowSession();
    }

    /// <summary>Signs in, and brings the account's save and this device's together. If it fails, nothing has changed.</summary>
    /// <param name="platform">One of <see cref="Cloud.Platforms"/>.</param>
    public Task<bool> SignIn(string platform) => Alone(async () =>
    {
        if (Game.GameUtilities.IsLoggedIn) return false;
        hasChosen = false;
        knowsWhy = false;
        // The browser may take minutes, and the player must be able to give up.
        if (platform == Account.Local) Cover("Signing in...");
        var signed = await Game.Cloud.SignIn(platform);
        Cover("Signing in...");
        var sync = signed.IsThere ? await Adopt(signed.Value, platform) : null;
        if (sync is not null)
        {
            if (platform == Google) app.Analytics.CloudEvent.GameMiscEvent(MiscEvents.accountlogin, EventAction.success);
            Game.Vexo_GameDelegates.RaiseOnLogin();
        }
        Game.Vexo_GameDelegates.RaiseOnUserProfileChange();
        if (!signed.IsThere) Game.Log.Info($"{(platform == Google ? "Task Has Problem" : "Error Login")} : {signed.Status}");
        if (sync is null)
        {
            if (!knowsWhy) Ui.Toast("Log In Failed!");
        }
        else if (sync == SyncResult.CloudIsNewer) TellOfNewer();
        else
        {
            var text = hasChosen ? "Account/Chosen" : Save.Swap.BeginsAnew ? "Account/NewGame"
                : Save.Swap.IsOtherGame ? "Account/OtherGame" : Save.Swap.IsReady ? "Account/Restored" : "Account/Success";
            if (RestartIfNeeded("Account/SuccessTitle", text)) return true;
            if (sync == SyncResult.Failed) OfferAgain();
            else Ui.Open(new SignInSuccessPopup(Ui, "Account/SuccessTitle", text));
        }
        return sync is not null;
    });

    /// <summary>The player can sign in with an account of this platform too from then on.</summary>
    public Task<bool> AddAccount(string platform) => Alone(async () =>
    {
        if (!Game.GameUtilities.CanDoOnlineAction()) return false;
        var added = await Game.Cloud.AddAccount(platform);
        Ui.Toast(added.IsThere ? "Account/Added" : "Log In Failed!");
        return added.IsThere;
    });

    /// <summary>The platforms that the server accepts and of which the player has no account yet.</summary>
    public async Task<IReadOnlyList<string>> PlatformsToAdd()
    {
        var offered = await Game.Cloud.Platforms();
        if (Save.PlayerId is not { } id || offered.Value is not [_, _, ..] platforms) return [];
        var bindings = await Game.Cloud.Read(DocumentPaths.GetBindings(id));
        return bindings.IsThere ? [.. platforms.Where(platform => !bindings.Value.Has(platform))] : [];
    }

    /// <summary>The sync that the player asks for.</summary>
    public Task<bool> Datasync() => Alone(async () =>
    {
        if (!Game.GameUtilities.CanDoOnlineAction()) return false;
        Cover(ToastMessage.PleaseWait);
        var sync = await Save.DataSyncNew(restores: () => true);
        if (sync == SyncResult.CloudIsNewer) TellOfNewer();
        // It fails also when the data was deleted on another device, and then a new game lies ready.
        else if (RestartIfNeeded()) return true;
        else if (sync == SyncResult.Failed) OfferAgain();
        else Ui.Toast("Sync Success!!");
        return sync != SyncResult.Failed;
    });

    /// <summary>
    /// The progress stays on this device. It goes to the cloud first, if it can; if not, it is put aside when somebody else signs in here.
    /// </summary>
    public Task<bool> SignOut() => Alone(async () =>
    {
        if (!Game.GameUtilities.IsLoggedIn) return false;
        Cover(ToastMessage.PleaseWait);
        if (!Game.InternetConnection.IsInternetOff) await Save.DataSyncNew();
        Game.Cloud.SignOut();
        return true;
    });

    /// <summary>Makes the player a new one, in the cloud and here, and starts the game again.</summary>
    public Task<bool> DeleteDataClick() => Alone(async () =>
    {
        if (!Game.GameUtilities.CanDoOnlineAction()) return false;
        Cover(ToastMessage.PleaseWait);
        if (!await Save.ResetMyUserData(ForgetElsewhere))
        {
            Game.Log.Warn("UserRecord does not deleted!!!");
            // He may have deleted it on another device before, and then a new game lies ready.
            if (!RestartIfNeeded()) Ui.Toast("Data Delete Fail....!");
            return false;
        }
        isRestarting = true;
        Game.Cloud.SignOut(forgetsPlayer: true);
        Save.LogoutKeyChange();
        Ui.Block("the game starts anew", app.Life);
        var real = Game.Clocks.Real;
        var done = Game.Clocks.Real.Now;
        real.After(3, app.Restart, app.Life);
        await real.WaitUntil(() => real.Now >= done + 1);
        Game.Vexo_GameDelegates.RaiseOnDeleteUserDataInvoke();
        Game.Vexo_GameDelegates.RaiseOnLeaderboardUserDataParsed();
        Game.Vexo_GameDelegates.RaiseOnUserDataChanged();
        Game.Vexo_GameDelegates.RaiseOnUserDataParsed();
        Ui.Toast("Data Delete Success....!");
        return true;
    });

    /// <summary>The account's game goes on only in a newer version.</summary>
    internal void TellOfNewer() => Ui.Open(new SignInSuccessPopup(Ui, "Update/Title", "Account/Newer"));

    /// <summary>When another save lies ready: tells the player, and starts the game again once he has read it.</summary>
    internal bool RestartIfNeeded() =>
        RestartIfNeeded("Account/FoundTitle", Save.Swap.IsOtherGame ? "Account/OtherGame"
            : Save.Swap.LeadsFurther ? "Account/Found" : "Account/Joined");

    private bool RestartIfNeeded(string title, string text)
    {
        if (!Save.Swap.IsReady) return false;
        if (IsDeletedElsewhere)
        {
            title = "Account/DeletedTitle";
            text = "Account/Deleted";
        }
        if (!isRestarting)
            Ui.Open(new SignInSuccessPopup(Ui, title, text) { OutlastsScenes = true, IsLast = true, CloseOkAction = app.Restart });
        return isRestarting = true;
    }

    /// <returns>Null when he is not signed in after all.</returns>
    private async Task<SyncResult?> Adopt(Account account, string platform)
    {
        var prefs = Game.SPrefs;
        var marks = MarksOf(account, platform);
        var id = prefs.GetString(DBKeys.UserUniqueIDForDataSave);
        var owner = prefs.GetString(SaveUserDataScript.OwnerKey);
        var isOtherHost = !SaveOwner.IsAt(Host, owner);
        var coming = (string)marks[SaveUserDataScript.OwnerKey]!;
        // The same account may get another id, at a new host or at one that has lost its documents: the progress is still his.
        var isHis = SaveOwner.AccountIn(owner) == account.Fingerprint || (id == account.PlayerId && !isOtherHost);
        var canTell = !isOtherHost || (platform != Account.Local && prefs.GetString(TeamChatModuleCommonStringKeys.WihchLoginType) != "");
        IsDeletedElsewhere = isHis && !isOtherHost && SaveOwner.IsOlder(owner, coming);
        if (IsDeletedElsewhere || (canTell && !isHis))
        {
            var moved = await Save.MoveTo(account.PlayerId, coming, marks);
            if (knowsWhy = moved == SyncResult.CloudIsNewer) TellOfNewer();
            return moved == SyncResult.CloudIsAhead ? moved : GiveUp();
        }
        isHis &= !isOtherHost;
        var games = await Save.FindTwoGames(account.PlayerId, coming, isHis);
        if (games.HasFailed) return GiveUp();
        if (games.IsThere)
        {
            Ui.Loader.Off();
            var choice = await TwoGames.Ask(app, games.Value.Device.Save, games.Value.Account.Save, isAside: isHis);
            Cover("Signing in...");
            hasChosen = choice is not null;
            knowsWhy = choice is null;
            var chosen = choice == TwoGames.Choice.Device ? games.Value.Device : games.Value.Account;
            if (knowsWhy || !await Save.Choose(account.PlayerId, coming, chosen.Name)) return GiveUp();
        }
        KeepChosenProfile(marks);
        Save.Sign(marks);
        var sync = await Save.DataSyncNew(restores: () => true);
        // Or he had chosen before, and only the answer was lost.
        hasChosen |= !isHis && Save.Swap.IsOtherGame;
        return sync;

        SyncResult? GiveUp()
        {
            Game.Cloud.SignOut();
            return null;
        }
    }

    private Fields MarksOf(Account account, string platform)
    {
        var marks = new Fields
        {
            [TeamChatModuleCommonStringKeys.IsLoggedIn] = 1,
            [DBKeys.UserUniqueIDForDataSave] = account.PlayerId,
            [SaveUserDataScript.OwnerKey] = SaveOwner.Of(Host, account),
            [TeamChatModuleCommonStringKeys.WihchLoginType] = platform switch
            {
                Google => TeamChatModuleCommonStringKeys.GoogleLogin,
                Apple => TeamChatModuleCommonStringKeys.AppleLogin,
                _ => "",
            },
        };
        if (platform != Google) return marks;
        // 0 is the picture of the account.
        marks[DBKeys.AvtarKey] = 0;
        marks[DBKeys.AccountEmail] = account.Email;
        if (account.Picture != "") marks[DBKeys.GoogleProfileUrl] = account.Picture;
        if (account.Name != "") marks[DBKeys.Login_UserName] = account.Name;
        return marks;
    }

    /// <summary>The provider's name and picture are for a player who has chosen none.</summary>
    private void KeepChosenProfile(Fields marks)
    {
        var name = Game.SPrefs.GetString(DBKeys.Login_UserName).Trim();
        var face = Game.SPrefs.GetInt(DBKeys.AvtarKey, FirstFace);
        var hasChosen = Game.SPrefs.GetInt(DBKeys.HasChosenProfile) == 1;
        if (hasChosen || face != FirstFace) marks.Remove(DBKeys.AvtarKey);
        if (hasChosen || (name != "" && !MadeUpName.Is(name))) marks.Remove(DBKeys.Login_UserName);
    }

    private async Task<bool> ForgetElsewhere()
    {
        foreach (var forget in app.Sockets.Deletions.All)
            if (!await forget()) return false;
        return true;
    }

    /// <summary>A session ends by signing out, by its age, or because the game now speaks to another server.</summary>
    private void FollowSession()
    {
        if (!Game.GameUtilities.IsLoggedIn || Save.IsOfSession) return;
        Game.GameUtilities.SetLogout();
        Game.Vexo_GameDelegates.RaiseOnLogout();
    }

    /// <summary>The game starts anew when the player is home, and says why.</summary>
    private void FollowDeletion()
    {
        if (Save.PlayerId is null) return;
        IsDeletedElsewhere = true;
        Save.BeginAnew();
    }

    private void OfferAgain()
    {
        Game.Log.Warn("data does not synced!");
        var text = Ui.Texts[Game.SPrefs.TrySave() ? "Account/SyncFailed" : "Account/Unsaved"];
        Ui.ShowConfimationPopUp(Ui.Texts["Account/SyncFailedTitle"], text, () => Datasync().Forget(Game.Log));
    }

    private void Cover(string text)
    {
        Ui.Loader.SetDynamicText(Ui.Texts[text]);
        Ui.Loader.OnForSomeTime(LongestCover);
    }

    private async Task<bool> Alone(Func<Task<bool>> work)
    {
        if (IsBusy || isRestarting) return false;
        IsBusy = true;
        Page = null;
        try
        {
            return await work();
        }
        finally
        {
            IsBusy = false;
            Ui.Loader.Off();
        }
    }
}
