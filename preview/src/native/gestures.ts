import NodeManager from 'react-native-gesture-handler/lib/module/web/tools/NodeManager';

// On a phone, a touch that a gesture has recognised neither scrolls nor ends as a tap. These listeners make
// the browser do the same.

let isTaken = false;

const look = () => {
	isTaken = Object.values(NodeManager.nodes).some((gesture) => gesture.active);
};

function keep(event: TouchEvent): void {
	if (isTaken && event.cancelable) event.preventDefault();
}

document.addEventListener('touchmove', look, true);
document.addEventListener('touchmove', keep, { passive: false, capture: true });
// The gesture ends with `pointerup`, which comes before `touchend`, so its state is read here.
document.addEventListener('pointerup', look, true);
document.addEventListener('touchend', keep, { passive: false, capture: true });
