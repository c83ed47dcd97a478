@rem The runtime guards new code by mapping its memory twice, which slows the start, and under Wine stops it.
@set DOTNET_EnableWriteXorExecute=0
@start "" "%~dp0program\Zeph.Game.exe" %*
