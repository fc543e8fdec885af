// What a phone's start says about its system, for a browser.
import '@veltrane/a11y/browser';
import { setPlatform } from '@veltrane/keycodes';

setPlatform('web', /^(Mac|iP)/.test(navigator.platform));
