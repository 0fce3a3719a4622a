/** The rules that a new password keeps to, each true once it is met. Spaces around the password don't count. */
export function checkPassword(typed: string, userName = '') {
  const password = typed.trim()
  return {
    length: password.length >= 8 && password.length <= 25,
    characters: /[a-z]/.test(password) && /[A-Z]/.test(password) && /\d/.test(password),
    content:
      password !== '' &&
      !(userName && password.includes(userName)) &&
      !/01234|12345|23456|34567|45678|56789/.test(password) &&
      !/(\d)\1{4}/.test(password),
  }
}
