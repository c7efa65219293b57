// In this order: the adapter looks at the page as soon as it is there.
import './package';
import '../../v2/client/vosk-tolmo-adapter';
