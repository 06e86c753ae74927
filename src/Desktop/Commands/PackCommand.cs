/*
 * Builds the command that turns the room folders into zip packs and publishes them in the folder
 * given. It walks through the rooms of characters and then of pets, checks each room, and hands
 * its files to the local Publish, which makes the zip, publishes it and prints a line about it. A
 * faulty room is skipped and reported, and the rest are still packed, but the exit code is then 1.
 */
using System.CommandLine;
using Dornapel.Game.Home;
using Dornapel.Game.RemoteAssets;
using Dornapel.Platform.Storage;

namespace Dornapel.Desktop;

/// <summary>Packs every room for download, and lists the packs.</summary>
internal static class PackCommand
{
    public static Command Create()
    {
        var folder = new Argument<string>("DIR") { Description = "The folder that a web server hands out." };
        var command = new Command("pack", "Pack every room for download, and list the packs with sizes and hashes.") { folder };
        command.SetAction(call =>
        {
            var assets = new AssetFiles(AssetFolder.Find());
            var served = new AssetFiles(call.GetRequiredValue(folder));
            var faulty = 0;
            foreach (var mode in new[] { CharType.Character, CharType.Pet })
            {
                // The loop has no upper bound and ends at the first number without a layout. With
                // rooms 1, 2 and 4, room 4 would not be reached.
                for (var number = 1; ; number++)
                {
                    var area = new AreaId(mode, number);
                    var room = ResourceAssetLoader.FolderOf(assets, area);
                    // The rooms are numbered without a gap.
                    if (!room.Has("layout.json")) break;
                    // The pattern matches a list with at least one fault and takes the first, so a
                    // room with three faults is reported once.
                    if (AssetBundleAssetLoader.FaultsOf(area, room) is [var fault, ..])
                    {
                        Console.Error.WriteLine($"{area.Folder} is left out: {fault}");
                        faulty++;
                    }
                    else Publish(area.Folder, room.Find("", ".json").Concat(room.Find("", ".svg")).Select(room.PathOf));
                }
            }
            // The descriptions of the rooms are a pack of their own.
            Publish(MyAssetBundleManager.CharacterInfo, [assets.PathOf($"data/{CharactersInfoHolder.File}")]);
            return faulty == 0 ? 0 : 1;

            void Publish(string name, IEnumerable<string> files)
            {
                // Files go into the zip under their bare names, without folders, so the names
                // within one pack have to differ.
                var zip = PackFile.Make(files.Select(file => (Path.GetFileName(file), File.ReadAllBytes(file))));
                var pack = PackFile.Publish(served, name, zip);
                Console.WriteLine($"{name,-14} version {pack.VersionInfo} {pack.Size,8} bytes {pack.Sha256}");
            }
        });
        return command;
    }
}
