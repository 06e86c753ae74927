using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Online;

namespace Dornapel.Game.App;

/// <summary>Everything that the player can do with their account. Only one action runs at a time, and each reports its result.</summary>
public sealed class CommonSigninManager
{
    public const string Google = "GOOGLE";
    public const string Apple = "APPLE";

    /// <summary>The profile picture that every player starts with.</summary>
    private const int FirstFace = 1;

    /// <summary>The time-out of the loader. It is longer than all calls of one sync can take together.</summary>
    private const double MaxLoaderSeconds = 40;

    /// <summary>
    /// Stores 1 while the player is only signed out because the game was started with another host. Back at their own, they are signed in
    /// again.
    /// </summary>
    private const string AwayKey = "IsAwayFromHost";

    public bool IsBusy { get; private set; }

    /// <summary>The provider's page that was opened for the current sign-in.</summary>
    public Uri? Page { get; private set; }

    public Signal PageOpened { get; }

    /// <summary>Whether the player deleted their save on another device, so that a new save replaces it.</summary>
    internal bool IsDeletedElsewhere { get; private set; }

    private GameRoot Game => app.Game;

    private Ui Ui => app.Ui;

    private SaveUserDataScript Save => Game.CloudSave;

    private string Host => Game.Cloud.HostName;

    private readonly GameApp app;

    /// <summary>Whether the player was asked to choose between two saves, and has chosen one.</summary>
    private bool hasChosenSave;

    private bool isRestarting;

    /// <summary>Whether the player already knows why the sign-in failed, and needs no message.</summary>
    private bool isReasonKnown;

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
        if (Save.IsOfHost && Game.SPrefs.GetInt(AwayKey) == 1)
        {
            Game.SPrefs.SetInt(AwayKey, 0);
            if (Save.IsOfSession) Game.GameUtilities.SetLogin();
        }
        FollowSession();
    }

    /// <summary>Signs in, and merges the account's save with the one on this device. A failure changes nothing.</summary>
    /// <param name="platform">One of <see cref="Cloud.Platforms"/>.</param>
    public Task<bool> SignIn(string platform) => RunAlone(async () =>
    {
        if (Game.GameUtilities.IsLoggedIn) return false;
        hasChosenSave = false;
        isReasonKnown = false;

        // Every other platform signs in through the browser, without a loader, so that the player can cancel.
        if (platform == Account.Local) ShowLoader("Signing in...");
        var account = await Game.Cloud.SignIn(platform);
        ShowLoader("Signing in...");
        var sync = account.IsThere ? await UseAccount(account.Value, platform) : null;
        if (sync is not null)
        {
            if (platform == Google) app.Analytics.CloudEvent.GameMiscEvent(MiscEvents.accountlogin, EventAction.success);
            Game.Vexo_GameDelegates.RaiseOnLogin();
        }
        Game.Vexo_GameDelegates.RaiseOnUserProfileChange();
        if (!account.IsThere) Game.Log.Info($"{(platform == Google ? "Task Has Problem" : "Error Login")} : {account.Status}");

        if (sync is null)
        {
            if (!isReasonKnown) Ui.Toast("Log In Failed!");
        }
        else if (sync == SyncResult.NeedsNewerVersion) ShowNewerVersionNeeded();
        else
        {
            var text = hasChosenSave ? "Account/Chosen"
                : Save.Swap.BeginsAnew ? "Account/NewGame"
                : Save.Swap.IsOtherGame ? "Account/OtherGame"
                : Save.Swap.IsReady ? "Account/Restored"
                : "Account/Success";
            var restarts = RestartIfNeeded("Account/SuccessTitle", text);
            if (restarts) return true;
            if (sync == SyncResult.Failed) OfferAnotherSync();
            else Ui.Open(new SignInSuccessPopup(Ui, "Account/SuccessTitle", text));
        }
        return sync is not null;
    });

    /// <summary>Lets the player sign in with an account of this platform too.</summary>
    public Task<bool> AddAccount(string platform) => RunAlone(async () =>
    {
        if (!Game.GameUtilities.CanDoOnlineAction()) return false;
        var added = await Game.Cloud.AddAccount(platform);
        Ui.Toast(added.IsThere ? "Account/Added" : "Log In Failed!");
        return added.IsThere;
    });

    /// <summary>Returns the platforms that the server accepts and that the player hasn't added yet.</summary>
    public async Task<IReadOnlyList<string>> PlatformsToAdd()
    {
        var offered = await Game.Cloud.Platforms();
        if (Save.PlayerId is not { } id || offered.Value is not { Count: > 1 } platforms) return [];
        var bindings = await Game.Cloud.Read(DocumentPaths.GetBindings(id));
        return bindings.IsThere ? [.. platforms.Where(platform => !bindings.Value.Has(platform))] : [];
    }

    /// <summary>Syncs the save when the player asks for it.</summary>
    public Task<bool> Datasync() => RunAlone(async () =>
    {
        if (!Game.GameUtilities.CanDoOnlineAction()) return false;
        ShowLoader(ToastMessage.PleaseWait);
        var sync = await Save.DataSyncNew(restores: () => true);
        if (sync == SyncResult.NeedsNewerVersion)
        {
            ShowNewerVersionNeeded();
            return true;
        }
        // The sync also fails if the data was deleted on another device, and then a new save is ready.
        var restarts = RestartIfNeeded();
        if (restarts) return true;
        if (sync == SyncResult.Failed) OfferAnotherSync();
        else Ui.Toast("Sync Success!!");
        return sync != SyncResult.Failed;
    });

    /// <summary>
    /// Signs out, after a last sync if possible. The progress stays on this device, and is set aside when somebody else signs in.
    /// </summary>
    public Task<bool> SignOut() => RunAlone(async () =>
    {
        if (!Game.GameUtilities.IsLoggedIn) return false;
        ShowLoader(ToastMessage.PleaseWait);
        if (!Game.InternetConnection.IsInternetOff) await Save.DataSyncNew();
        Game.Cloud.SignOut();
        return true;
    });

    /// <summary>Deletes the player's data in the cloud and on this device, and restarts the game.</summary>
    public Task<bool> DeleteDataClick() => RunAlone(async () =>
    {
        if (!Game.GameUtilities.CanDoOnlineAction()) return false;
        ShowLoader(ToastMessage.PleaseWait);
        var isDeleted = await Save.ResetMyUserData(DeleteFeaturesData);
        if (!isDeleted)
        {
            Game.Log.Warn("UserRecord does not deleted!!!");
            // The player may have deleted the data on another device before. Then a new save is ready.
            var restarts = RestartIfNeeded();
            if (!restarts) Ui.Toast("Data Delete Fail....!");
            return false;
        }
        isRestarting = true;
        Game.Cloud.SignOut(forgetsPlayer: true);
        Save.LogoutKeyChange();
        Ui.Block("the game starts anew", app.Life);

        var real = Game.Clocks.Real;
        var deletedAt = real.Now;
        real.After(seconds: 3, app.Restart, app.Life);
        await real.WaitUntil(() => real.Now >= deletedAt + 1);
        Game.Vexo_GameDelegates.RaiseOnDeleteUserDataInvoke();
        Game.Vexo_GameDelegates.RaiseOnLeaderboardUserDataParsed();
        Game.Vexo_GameDelegates.RaiseOnUserDataChanged();
        Game.Vexo_GameDelegates.RaiseOnUserDataParsed();
        Ui.Toast("Data Delete Success....!");
        return true;
    });

    /// <summary>Explains that the account's save needs a newer version of the game.</summary>
    internal void ShowNewerVersionNeeded() => Ui.Open(new SignInSuccessPopup(Ui, "Update/Title", "Account/Newer"));

    /// <summary>If another save is ready, tells the player, and restarts the game when the message is closed.</summary>
    internal bool RestartIfNeeded() =>
        RestartIfNeeded("Account/FoundTitle", Save.Swap.IsOtherGame ? "Account/OtherGame"
            : Save.Swap.LeadsFurther ? "Account/Found"
            : "Account/Joined");

    private bool RestartIfNeeded(string title, string text)
    {
        if (!Save.Swap.IsReady) return false;
        if (IsDeletedElsewhere)
        {
            title = "Account/DeletedTitle";
            text = "Account/Deleted";
        }
        if (!isRestarting)
        {
            Ui.Open(new SignInSuccessPopup(Ui, title, text)
            {
                OutlastsScenes = true,
                BlocksOtherPanels = true,
                CloseOkAction = app.Restart,
            });
        }
        isRestarting = true;
        return true;
    }

    /// <returns>Null if the player isn't signed in after all.</returns>
    private async Task<SyncResult?> UseAccount(Account account, string platform)
    {
        var prefs = Game.SPrefs;
        var fields = FieldsOf(account, platform);
        var id = prefs.GetString(DBKeys.UserUniqueIDForDataSave);
        var owner = prefs.GetString(SaveUserDataScript.OwnerKey);
        var newOwner = (string)fields[SaveUserDataScript.OwnerKey]!;
        var isFromThisHost = SaveOwner.IsAt(Host, owner);
        // The same account may get another id: from a new server, or from one that lost its documents. The progress still belongs to the
        // account.
        var belongsToAccount = SaveOwner.AccountIn(owner) == account.Fingerprint || (id == account.PlayerId && isFromThisHost);
        var belongsToAccountAtHost = belongsToAccount && isFromThisHost;
        // Only the accounts of providers can be compared between two hosts.
        var canCompareOwners = isFromThisHost
            || (platform != Account.Local && prefs.GetString(TeamChatModuleCommonStringKeys.WihchLoginType) != "");
        IsDeletedElsewhere = belongsToAccountAtHost && SaveOwner.IsOlder(owner, newOwner);
        var belongsToAnotherAccount = canCompareOwners && !belongsToAccount;
        if (IsDeletedElsewhere || belongsToAnotherAccount)
        {
            var moved = await Save.MoveTo(account.PlayerId, newOwner, fields);
            isReasonKnown = moved == SyncResult.NeedsNewerVersion;
            if (isReasonKnown) ShowNewerVersionNeeded();
            var isSavePrepared = moved == SyncResult.CloudIsAhead;
            return isSavePrepared ? moved : GiveUp();
        }

        // The player may have to choose: between the saves of this device and of the account, or between the account's current save and one
        // that was set aside earlier.
        var saves = await Save.FindTwoGames(account.PlayerId, newOwner, belongsToAccountAtHost);
        if (saves.HasFailed) return GiveUp();
        if (saves.IsThere)
        {
            Ui.Loader.Off();
            var choice = await TwoGames.Ask(app, saves.Value.Device.Save, saves.Value.Account.Save, isAside: belongsToAccountAtHost);
            ShowLoader("Signing in...");
            hasChosenSave = choice is not null;
            isReasonKnown = choice is null;
            if (choice is null) return GiveUp();
            var chosen = choice == TwoGames.Choice.Device ? saves.Value.Device : saves.Value.Account;
            var isStored = await Save.Choose(account.PlayerId, newOwner, chosen.Name);
            if (!isStored) return GiveUp();
        }

        KeepChosenProfile(fields);
        Save.Sign(fields);
        var sync = await Save.DataSyncNew(restores: () => true);
        // The player may also have chosen in an earlier attempt, which failed because the cloud's answer was lost.
        hasChosenSave |= !belongsToAccountAtHost && Save.Swap.IsOtherGame;
        return sync;

        SyncResult? GiveUp()
        {
            Game.Cloud.SignOut();
            return null;
        }
    }

    private Fields FieldsOf(Account account, string platform)
    {
        var fields = new Fields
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
        if (platform != Google) return fields;
        // 0 is the picture of the account.
        fields[DBKeys.AvtarKey] = 0;
        fields[DBKeys.AccountEmail] = account.Email;
        if (account.Picture != "") fields[DBKeys.GoogleProfileUrl] = account.Picture;
        if (account.Name != "") fields[DBKeys.Login_UserName] = account.Name;
        return fields;
    }

    /// <summary>Keeps the name and the picture that the player has chosen, instead of the provider's.</summary>
    private void KeepChosenProfile(Fields fields)
    {
        var name = Game.SPrefs.GetString(DBKeys.Login_UserName).Trim();
        var face = Game.SPrefs.GetInt(DBKeys.AvtarKey, FirstFace);
        var hasChosenProfile = Game.SPrefs.GetInt(DBKeys.HasChosenProfile) == 1;
        if (hasChosenProfile || face != FirstFace) fields.Remove(DBKeys.AvtarKey);
        if (hasChosenProfile || (name != "" && !MadeUpName.Is(name))) fields.Remove(DBKeys.Login_UserName);
    }

    /// <summary>Deletes what features have stored in the cloud outside the save. Returns false if one of them fails.</summary>
    private async Task<bool> DeleteFeaturesData()
    {
        foreach (var delete in app.Sockets.Deletions.All)
        {
            var isDeleted = await delete();
            if (!isDeleted) return false;
        }
        return true;
    }

    /// <summary>Marks the player as signed out if the session has ended: by a sign-out, by its age, or by a change of the server.</summary>
    private void FollowSession()
    {
        if (!Game.GameUtilities.IsLoggedIn || Save.IsOfSession) return;
        Game.SPrefs.SetInt(AwayKey, Save.IsOfHost ? 0 : 1);
        Game.GameUtilities.SetLogout();
        Game.Vexo_GameDelegates.RaiseOnLogout();
    }

    /// <summary>Prepares a new save. The game restarts with it when the player is home, after an explanation.</summary>
    private void FollowDeletion()
    {
        if (Save.PlayerId is null) return;
        IsDeletedElsewhere = true;
        Save.BeginAnew();
    }

    private void OfferAnotherSync()
    {
        Game.Log.Warn("data does not synced!");
        var isSavedOnDevice = Game.SPrefs.TrySave();
        var text = Ui.Texts[isSavedOnDevice ? "Account/SyncFailed" : "Account/Unsaved"];
        Ui.ShowConfimationPopUp(Ui.Texts["Account/SyncFailedTitle"], text, () => Datasync().Forget(Game.Log));
    }

    private void ShowLoader(string text)
    {
        Ui.Loader.SetDynamicText(Ui.Texts[text]);
        Ui.Loader.OnForSomeTime(MaxLoaderSeconds);
    }

    private async Task<bool> RunAlone(Func<Task<bool>> work)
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
