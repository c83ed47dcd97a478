/*
 * Deletes the file under an open BackendDatabase and checks that all three rows, written before
 * and after, are found by a second instance on the same folder.
 */
using Quill.Backend;

namespace Quill.Tests;

public sealed class BackendDatabaseTests
{
    [Fact]
    public void What_the_server_knows_outlives_the_deletion_of_its_file()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Windows refuses to delete an open file.");
        using var log = new StrictLog();
        using var data = DataFolder.Temporary();
        using (var database = new BackendDatabase(data))
        {
            Note(database, "before");
            File.Delete(data.PathOf(BackendDatabase.FileName));
            Note(database, "after");
            // The write after the deletion has to log exactly one error, which names the file.
            Assert.Contains(BackendDatabase.FileName, Assert.Single(log.Errors));
            Note(database, "later");
        }

        // The first instance is disposed by now, so the rows must come from disk.
        using var again = new BackendDatabase(data);
        Assert.Equal(3L, again.Read(database => database.QueryScalar("select count(*) from TimeTold")));
    }

    static void Note(BackendDatabase database, string player) =>
        database.Change(write => write.Run("insert into TimeTold values ($1, 1)", player));
}
