using System.Diagnostics;
using KivoChess.Core;
using KivoChess.Formats;

namespace KivoChess.Content;

/// <summary>
/// Writes the manifest of a folder and calls the packing tool, which turns the folder into a package.
/// </summary>
public sealed class KPKDataPacker(IJsonProvider jsonProvider, bool skipContentFile = false)
{
    private const string PackerFileName = "kpkpacker";

    /// <summary>
    /// Writes the manifest of a folder. If that fails, it returns false, and the message contains the reason.
    /// </summary>
    public bool CreateKpkDataContentFileData(string dataPath, out string message)
    {
        message = "";
        if (!Directory.Exists(dataPath))
        {
            message = "Wrong KpkData Directory";
            return false;
        }

        var root = new DirectoryInfo(dataPath);
        var content = new KpkContentData { PackageName = root.Name, Compress = true };
        if (!skipContentFile)
            content.Resources.Add(new() { Name = KpkContentData.ResourceName, Path = "/" + KpkContentData.FileName });
        AddFolder(content, root, root);
        File.WriteAllText(Path.Combine(dataPath, KpkContentData.FileName), jsonProvider.ToJson(content));
        return true;
    }

    /// <summary>
    /// Writes the manifest and the package. If that fails, it returns false, and the message contains the reason or the
    /// tool's output.
    /// </summary>
    public bool PackData(string packerPath, string dataPath, string outputPath, out string message)
    {
        if (!CreateKpkDataContentFileData(dataPath, out message))
            return false;

        string? packer = null;
        if (!Directory.Exists(packerPath))
            message = "Wrong KpkPacker Directory";
        else if ((packer = FindPacker(packerPath)) is null)
            message = "Can't Find KpkPacker";
        else if (string.IsNullOrEmpty(outputPath))
            message = "Output directory was not selected";
        if (message.Length > 0)
            return false;

        string[] arguments = ["-i", dataPath, "-o", outputPath, "-c", Path.Combine(dataPath, KpkContentData.FileName)];
        using var tool = Process.Start(new ProcessStartInfo(packer!, arguments) { RedirectStandardOutput = true })!;
        string output = tool.StandardOutput.ReadToEnd();
        tool.WaitForExit();
        if (tool.ExitCode != 0)
            message = output;
        return tool.ExitCode == 0;
    }

    private static string? FindPacker(string folder) =>
        new[] { PackerFileName, PackerFileName + ".exe" }
            .Select(name => Path.Combine(folder, name))
            .FirstOrDefault(File.Exists);

    private static void AddFolder(KpkContentData content, DirectoryInfo root, DirectoryInfo folder)
    {
        var files = folder.GetFiles().Where(file => folder != root || file.Name != KpkContentData.FileName).ToArray();
        foreach (var file in files)
        {
            // A file such as .keep has no name before its extension. It only exists to keep an empty folder.
            if (Path.GetFileNameWithoutExtension(file.Name).Length == 0)
                continue;
            string path = GetRelativePath(root, file);
            string name =
                file.Extension.Length == 0 ? path : path.Replace(file.Extension, "", StringComparison.Ordinal);
            content.Resources.Add(new() { Name = name, Path = "/" + path });
        }
        content.Categories.Add(
            new() { Category = folder == root ? "" : GetRelativePath(root, folder), Count = files.Length }
        );
        foreach (var subfolder in folder.GetDirectories())
            AddFolder(content, root, subfolder);
    }

    // With "/" on every system, because the names are hashed.
    private static string GetRelativePath(DirectoryInfo root, FileSystemInfo entry) =>
        Path.GetRelativePath(root.FullName, entry.FullName).Replace('\\', '/');
}
