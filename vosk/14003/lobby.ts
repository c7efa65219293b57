// In this order: the lobby looks at the page as soon as it is there.
import './package';
import '../../v2/client/vosk-lobby-renderer';
