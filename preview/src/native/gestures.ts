import NodeManager from 'react-native-gesture-handler/lib/module/web/tools/NodeManager';

// On a phone nothing else scrolls with a touch that a gesture has recognised, nor is it a tap in the end.
// The browser has to be told.

let isTaken = false;

const look = () => {
	isTaken = Object.values(NodeManager.nodes).some((gesture) => gesture.active);
};

function keep(event: TouchEvent): void {
	if (isTaken && event.cancelable) event.preventDefault();
}

document.addEventListener('touchmove', look, true);
document.addEventListener('touchmove', keep, { passive: false, capture: true });
// The gesture ends with the event that comes before the touch's own.
document.addEventListener('pointerup', look, true);
document.addEventListener('touchend', keep, { passive: false, capture: true });
