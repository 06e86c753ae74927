using Dornapel.Platform.Outside;

namespace Dornapel.Platform.Online;

public sealed partial class Cloud
{
    /// <summary>Who is signed in at this host; null for nobody. It lasts from run to run, and is known without a connection.</summary>
    public string? PlayerId => keyring.SessionAt(HostName) is null ? null : keyring.LastPlayerAt(HostName);

    /// <summary>Somebody has signed in or out, or the host knows the session no longer.</summary>
    public event Action? PlayerChanged;

    /// <summary>
    /// The player who is signed in has deleted his data elsewhere. He is signed out right afterwards; what is left of him here is to go.
    /// </summary>
    public event Action? PlayerDeleted;

    /// <summary>Shows a provider's page to the player.</summary>
    public Action<Uri> OpenBrowser { get; set; } = page => new SystemBrowser().Open(page);

    /// <summary>The last words that the browser shows: whether it has worked.</summary>
    public Func<bool, string> DescribeOutcome { get; set; } =
        isDone => isDone ? "You can close this page and go back to the game." : "This has not worked. The game says why.";

    /// <summary>Why the last sign-in has come to nothing; null when it has not, or the player has given it up himself.</summary>
    public SignInFault? LastFault { get; private set; }

    /// <summary>Where the secrets of this host are kept, and what the save calls it.</summary>
    public string HostName => field ??= keyring.NameOf(host);

    private CancellationTokenSource? browsing;
    private bool isDeletingPlayer;
    private SessionEnd? endWhileDeleting;

    /// <summary>The platforms to offer: those of the host's providers, or else <see cref="Account.Local"/> alone.</summary>
    public Task<Answer<IReadOnlyList<string>>> Platforms() => Ask<IReadOnlyList<string>>(
        new Call.About(), reply => reply.Providers is [_, ..] all ? [.. all.Select(provider => provider.Platform)] : [Account.Local]);

    /// <summary>
    /// Signs in, at once with a local account, else in the browser. The host finds the account's id, or draws a new one. Unless it is
    /// done, nothing has changed here.
    /// </summary>
    public Task<Answer<Account>> SignIn(string platform = Account.Local) => Present(platform, adds: false);

    /// <summary>An account of another platform joins the player who is signed in, who can sign in with either from then on.</summary>
    public Task<Answer<Account>> AddAccount(string platform) => Present(platform, adds: true);

    /// <summary>The player has given up on the browser: the sign-in that waits for it fails.</summary>
    public void CancelSignIn() => browsing?.Cancel();

    /// <summary>At once, also offline. Calls that were made before it are still the player's.</summary>
    /// <param name="forgetsPlayer">The progress here is gone too.</param>
    public void SignOut(bool forgetsPlayer = false)
    {
        if (PlayerId is not null) Send(new Call.SignOut(), _ => { });
        ChangePlayer(forgetsPlayer ? () => keyring.Keep(HostName, null, null) : () => keyring.DropSession(HostName));
    }

    /// <summary>
    /// The player's last writes, after which no device can bring his data back. When it is done, sign him out and forget him here too.
    /// </summary>
    public async Task<CloudStatus> DeletePlayer(params IReadOnlyList<Write> last)
    {
        isDeletingPlayer = true;
        endWhileDeleting = null;
        var status = (await Send(new Call.Commit(last) { DeletesPlayer = true })).Status;
        isDeletingPlayer = false;
        if (status == CloudStatus.Done || endWhileDeleting is not { } end) return status;
        // The answer was lost, and the next greeting has told of it.
        if (status == CloudStatus.Unknown && end == SessionEnd.Deleted) return CloudStatus.Done;
        LoseSession(end);
        return status;
    }

    private void LoseSession(SessionEnd end)
    {
        if (PlayerId is null) return;
        line?.HasLostSession = true;
        endWhileDeleting = end;
        if (isDeletingPlayer) return;
        if (end == SessionEnd.Deleted) PlayerDeleted?.Invoke();
        SignOut(forgetsPlayer: end == SessionEnd.Deleted);
    }

    private async Task<Answer<Account>> Present(string platform, bool adds)
    {
        LastFault = null;
        BrowserSignIn? browser = null;
        var answer = new Answer<Account>(CloudStatus.Failed);
        try
        {
            var device = keyring.DeviceFor(HostName);
            Proof? proof;
            if (platform is Account.Local or Account.Device) proof = new(keyring.KeyFor(HostName));
            else
            {
                browsing?.Cancel();
                var mine = browsing = new();
                var offered = await Ask(new Call.About(), reply => reply.Providers);
                if (!offered.IsThere) return Fail(offered.Status);
                if (offered.Value.FirstOrDefault(each => each.Platform == platform) is not { } provider) return Fail(CloudStatus.Refused);
                browser = new(provider, OpenBrowser, log);
                var asksForAccount = adds || keyring.HasLeft(HostName);
                proof = await clocks.Mailbox.Answer(
                    Task.Run(() => browser.GetProof(Secrets.NonceFor(host.Name, device), asksForAccount, mine.Token)));
                if (proof is null)
                {
                    LastFault = browser.Fault;
                    return answer;
                }
            }
            var reply = await Send(new Call.SignIn(platform, proof.Secret, device, adds));
            if (reply is not { Status: CloudStatus.Done, Account: { } account } || !DocumentPath.IsName(account.PlayerId))
                return Fail(reply.Status);
            account = account with
            {
                Email = account.Email != "" ? account.Email : proof.Email,
                Name = account.Name != "" ? account.Name : proof.Name,
                Picture = account.Picture != "" ? account.Picture : proof.Picture,
            };
            if (!adds) ChangePlayer(() => keyring.Keep(HostName, account, reply.Session));
            return answer = new(CloudStatus.Done, account);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            log.Error("The key to sign in with can't be kept", e);
            return Fail(CloudStatus.Failed);
        }
        finally
        {
            browser?.Tell(DescribeOutcome(answer.IsThere));
        }

        Answer<Account> Fail(CloudStatus status)
        {
            LastFault = status switch
            {
                CloudStatus.Offline => SignInFault.OutOfReach,
                CloudStatus.Refused => SignInFault.Refused,
                CloudStatus.Conflict => SignInFault.Taken,
                _ => SignInFault.Failed,
            };
            return new(status is CloudStatus.Refused or CloudStatus.Offline or CloudStatus.Conflict ? status : CloudStatus.Failed);
        }
    }

    private void ChangePlayer(Action keep)
    {
        try
        {
            keep();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            log.Error("Who is signed in will be forgotten when the game ends", e);
        }
        // The last player's listeners end as their owners hear of it: asked for in another's name, they would be refused.
        Reconnect(meanwhile: PlayerChanged);
    }
}
