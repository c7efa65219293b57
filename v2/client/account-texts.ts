/** What login and registration say in the browser and in the app. The page's own `index.html` shows the login's until its script runs. */

export const LOGIN = '账号登录';
export const LOGGING_IN = '正在登录…';
export const REGISTER = '注册账号';
export const REGISTERING = '正在注册…';
export const BACK_TO_LOGIN = '已有账号？返回登录';
export const INPUT_MISSING = '请输入账号和密码。';
