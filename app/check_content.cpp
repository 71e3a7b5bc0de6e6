// Ends the build with an error when the content has faults: check_content DATA_FOLDER
#include "tools/check/check_content.h"

int main(int argc, char** argv) { return argc == 2 && tools::checkContent(argv[1]) == 0 ? 0 : 1; }
