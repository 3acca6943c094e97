// The page's style sheets, one for each of its areas.
import './fonts.css';
import './base.css';
import './scripts.css';
import './controls.css';
import './title.css';
import './world.css';
import './topBar.css';
import './grid.css';
import './activity.css';
import './caption.css';
import './map.css';
import './help.css';
import './dialogs.css';
import './stickerBook.css';
import './reward.css';

// The title doesn't need these fonts, so their long list loads later.
addEventListener('load', () => import('./scriptFonts.css'));
