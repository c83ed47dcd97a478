@start "" "%~dp0program\Zeph.Game.exe" %*
