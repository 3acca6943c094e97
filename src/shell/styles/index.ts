// The page's look, one sheet an area.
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

// A long list that the title can do without.
addEventListener('load', () => import('./scriptFonts.css'));
