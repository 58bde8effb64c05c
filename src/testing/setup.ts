// Runs before each test file of the client: puts the game's names on the page, as its script does.
import '../game/main';
import '../framework/main';
