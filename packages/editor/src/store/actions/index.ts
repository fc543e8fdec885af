export * from './post';
export * from './record';
export {
	__experimentalTearDownEditor,
	createUndoLevel,
	refreshPost,
	resetPost,
	setupEditorState,
	updatePost,
} from './retired';
export * from './on-demand';
export * from './workspace';
