@echo off
rem Builds the game and runs every test. Arguments go to the test program: test -class "*BoardTests"
setlocal
call "%~dp0tools\build.cmd" tests
if errorlevel 1 exit /b 1
dotnet "%~dp0tests\bin\Release\net10.0\Dornapel.Tests.dll" -noLogo -noColor %*
