// Figures, not checks: `npm run bench`.
import './grouping';
import './selectors';
import './store';
import './app';
