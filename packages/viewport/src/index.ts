import { dispatch } from '@veltrane/data';
import { Dimensions } from 'react-native';
import { matchesOfWidth, store } from './store';

export { store };
export { ifViewportMatches, withViewportMatch } from './with-viewport-match';

function readWindow(): void {
	dispatch(store).setIsMatching(matchesOfWidth(Dimensions.get('window').width));
}

// This listener is never removed, so that the store has answers before any view asks.
Dimensions.addEventListener('change', readWindow);
readWindow();
