import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

// Imports go one way. What two pages share stands in a feature.
const unknown = {
  platform: ['services', 'ui', 'features', 'pages', 'app'],
  services: ['ui', 'features', 'pages', 'app'],
  ui: ['features', 'pages', 'app'],
  features: ['pages', 'app'],
  pages: ['pages', 'app'],
}
// An area of features knows itself and the store that everything is about; what others need as well moves there.
const areas = ['account', 'goods', 'inspection', 'kitchen', 'people', 'store', 'watch']
for (const area of areas) {
  const others = areas.filter((other) => other !== area && other !== 'store')
  unknown[`features/${area}`] = [...unknown.features, ...others.map((other) => `features/${other}`)]
}
const oneWay = Object.entries(unknown).map(([folder, others]) => {
  const upwards = { group: others.map((other) => `@/${other}/**`), message: `src/${folder} must not use it.` }
  const relative = { regex: '^\\.\\./(?!.*json$)', message: 'Begin at src, with "@/".' }
  return {
    files: [`src/${folder}/**`],
    rules: { 'no-restricted-imports': ['error', { patterns: [upwards, relative] }] },
  }
})

export default ts.config(
  {
    ignores: ['dist', 'tmp', 'android', 'ios', 'node_modules', 'public', 'test-results', 'playwright-report'],
  },
  ts.configs.recommended,
  vue.configs['flat/recommended'],
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: ts.parser } },
  },
  {
    rules: {
      // Pages are files named after their address, so their names say nothing.
      'vue/multi-word-component-names': 'off',
      // Layout is the formatter's business.
      'vue/max-attributes-per-line': 'off',
      'vue/singleline-html-element-content-newline': 'off',
      'vue/multiline-html-element-content-newline': 'off',
      'vue/html-self-closing': 'off',
      'vue/html-indent': 'off',
      'vue/html-closing-bracket-newline': 'off',
      'vue/first-attribute-linebreak': 'off',
      // Optional properties are plain TypeScript.
      'vue/require-default-prop': 'off',
      // HTML goes through one component that cleans it.
      'vue/no-v-html': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
    },
  },
  {
    files: ['src/**/*.vue'],
    // The page frames, and what the map library draws.
    ignores: ['src/app/App.vue', 'src/ui/media/MapView.vue'],
    // A style without "scoped" stays when its page is left, and changes every other one with the same class.
    rules: { 'vue/enforce-style-attribute': 'error' },
  },
  {
    files: ['src/ui/**/*.vue'],
    // Widgets stand in forms, where Enter presses the first button that doesn't say what it is.
    rules: { 'vue/html-button-has-type': 'error' },
  },
  {
    files: ['src/**'],
    ignores: ['**/*.test.ts'],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector:
            'CallExpression[callee.name=appRequest] > TemplateLiteral[quasis.0.value.raw!=""][expressions.0], CallExpression[callee.object.name=uRequest] > TemplateLiteral[quasis.0.value.raw!=""][expressions.0]',
          message: 'Write pathTo`...`, which encodes the values.',
        },
      ],
    },
  },
  ...oneWay,
)
