/*
 * Visits each moment and fails, naming the place, if anything is illegible or misplaced.
 */
import { expect, illegible, misplaced, scenario } from '@veltrane/phone';
import { tourMoments } from './moments';

scenario('shows everything whole and in its place while somebody writes', () =>
	tourMoments((place) => expect([...illegible(), ...misplaced()], place).toEqual([])),
);
