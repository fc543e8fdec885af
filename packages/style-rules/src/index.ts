export { compileCSS } from './compile-css';
export { type CSSRule, getCSSRules, type RuleOptions, type StyleObject } from './css-rules';
export { toDeclarations } from './declarations';
export { getCSSVarFromStyleValue } from './variable';
