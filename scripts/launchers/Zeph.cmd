@if not exist "%~dp0program\Zeph.Game.exe" echo Unpack the whole zip file first, then start Zeph.cmd from there.& pause & exit /b 1
@rem The runtime guards new code by mapping its memory twice, which slows the start, and under Wine stops it.
@set DOTNET_EnableWriteXorExecute=0
@rem Of two graphics cards Windows gives a program the weak one, unless it is told otherwise. What the player has chosen there stays.
@set cards=HKCU\Software\Microsoft\DirectX\UserGpuPreferences
@reg query %cards% /v "%~dp0program\Zeph.Game.exe" >nul 2>nul
@if errorlevel 1 reg add %cards% /v "%~dp0program\Zeph.Game.exe" /d "GpuPreference=2;" >nul 2>nul
@start "" "%~dp0program\Zeph.Game.exe" %*
