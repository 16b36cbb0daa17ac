// Figures, not checks: `npm run bench`.
import './selectors';
import './store';
