# Run by `cmake --install`: adds the game to the desktop's menu and registers the schemes of its links.
get_filename_component(prefix ${CMAKE_INSTALL_PREFIX} ABSOLUTE)
set(installed $ENV{DESTDIR}${prefix})

file(MAKE_DIRECTORY ${installed}/bin)
file(CREATE_LINK ../lib/brindlemoor/brindlemoor ${installed}/bin/brindlemoor SYMBOLIC)

file(READ ${CMAKE_CURRENT_LIST_DIR}/../assets/Tarrowick/DeepLink.json settings)
string(JSON schemes GET "${settings}" urlSchemes)
string(REGEX MATCHALL "[A-Za-z0-9+.-]+" types "${schemes}")
list(TRANSFORM types PREPEND x-scheme-handler/)
file(WRITE ${installed}/share/applications/brindlemoor.desktop "[Desktop Entry]
Type=Application
Name=Brindlemoor
Exec=\"${prefix}/bin/brindlemoor\" %u
Icon=brindlemoor
Categories=Game;LogicGame;
MimeType=${types};
")
# Many desktops look up in a cache which program opens a link.
execute_process(COMMAND update-desktop-database ${installed}/share/applications)
